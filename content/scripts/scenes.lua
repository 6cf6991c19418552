-- Windows that no feature opens by itself: scripts of stages ask for them by name.
local scenes = {}

-- The boss's name moves with this effect, whose parts the window follows.
local bossEffect, forever = "UI_scenarioboss", 0

local function openBoss(templates)
    local window = templates[0]:Create(UIManager.Instance.uiEffectLayer):Add(ScenarioBossWnd)
    window.m_effectkey = UIParticleEffectManager.Instance:addUIParticleFX("ScenarioBossWnd", "", bossEffect, window.Node, forever, 0, 0, 0, true,
        function() window:onAddEffectCallBack() end)
    return window
end

function scenes.register()
    local windows, show = Global.popWndMgr, Global.guideMgr.Show
    windows:registFunc("FirstScenarioWnd", function(templates, list) return show:openFirstScenarioWnd(templates, list) end,
        function(list) show:closeFirstScenarioWnd(list) end)
    windows:registFunc("ScenarioBossWnd", openBoss, function() end)
end

return scenes
