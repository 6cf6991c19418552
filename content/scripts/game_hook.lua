-- Called after the managers of a session have started, and before they are cleaned up.
return {
    on_startup = function() require("scenes").register() end,
    on_clean = function() end,
}
