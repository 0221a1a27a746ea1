local told = false
function onStartCountdown()
    if told then return Function_Continue end
    told = true
    startDialogue('dialogue')
    return Function_Stop
end
