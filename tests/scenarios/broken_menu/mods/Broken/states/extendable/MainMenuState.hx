function createPost() state.camFollow = null;
