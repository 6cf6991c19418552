-- Windows that only the scripts of stages open, by name.
local scenes = {}

-- The window moves the boss's name with the parts of this effect.
local bossEffect, forever = "UI_scenarioboss", 0

local function openBoss(templates)
    local window = templates[0]:Create(UIManager.Instance.uiEffectLayer):Add(ScenarioBossWnd)
    window.m_effectkey = UIParticleEffectManager.Instance:addUIParticleFX("ScenarioBossWnd", "", bossEffect, window.Node, forever, 0, 0, 0, true,
        function() window:onAddEffectCallBack() end, window.m_effectbgSp)
    return window
end

function scenes.register()
    local windows, show = Global.popWndMgr, Global.guideMgr.Show
    windows:registFunc("FirstScenarioWnd", function(templates, list) return show:openFirstScenarioWnd(templates, list) end,
        function(list) show:closeFirstScenarioWnd(list) end)
    windows:registFunc("ScenarioBossWnd", openBoss, function() end)
end

return scenes
