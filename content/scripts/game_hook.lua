-- Called when the managers of a session stand, and before they go.
return {
    on_startup = function() require("scenes").register() end,
    on_clean = function() end,
}
