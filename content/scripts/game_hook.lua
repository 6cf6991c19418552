-- Called when the managers of a session stand, and before they go.
return {
    on_startup = function() end,
    on_clean = function() end,
}
