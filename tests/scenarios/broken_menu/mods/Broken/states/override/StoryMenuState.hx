function create() add(missing);
