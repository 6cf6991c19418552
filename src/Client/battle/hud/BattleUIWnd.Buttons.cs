namespace Client;

public sealed partial class BattleUIWnd
{
    const int MaxSpeed = 3, DemonstrationSpeed = 2;

    [Node("BattleUINode/TopRight/speedBtn")] Node m_speedBtn;
    [Node("BattleUINode/TopRight/speedBtn/speedLb")] UILabel m_speedLb;
    [Node("BattleUINode/TopRight/autoBtn")] Node m_autoBtn;
    [Node("BattleUINode/TopRight/autoBtn/yuansp")] UITweenRotation m_autorotation1;
    [Node("BattleUINode/TopRight/autoBtn/iconsp")] UITweenRotation m_autorotation2;
    [Node("BattleUINode/TopRight/autoBtn/autoLb")] UILabel m_autoLb;
    [Node("BattleUINode/toppanel/TopRight/settingBtn")] Node m_settingBtn;

    int m_speed;
    bool m_isauto;
    /// <summary>Whether to tell the player why this battle did not start with automatic play, although it is switched on in the settings.</summary>
    bool shouldExplainManualStart;

    void registEvent()
    {
        m_speedBtn.OnClick(onClickSpeed);
        m_autoBtn.OnClick(onClickAuto);
        m_settingBtn.OnClick(() =>
        {
            if (settingAction.Active) m_settingActionUI.HideShow();
            else m_settingActionUI.ShowAction();
        });
        m_autoLb.Text = Text("BATTLE_AUTO_STR");
    }

    /// <summary>
    /// Shows the buttons. In story battles, there are none, since the player cannot control these battles. In replays, only the button for automatic
    /// play is missing.
    /// </summary>
    void ShowButtons()
    {
        m_speedBtn.Active = m_autoBtn.Active = m_settingBtn.Active = !Battle.Rules.IsStory;
        if (Battle.Rules.IsStory) return;
        updateSpeed(Battle.Rules.IsDemonstration ? DemonstrationSpeed : Math.Min(SettingManager.Instance.getBattleSpeed(), GetCanUseMaxSpeed()));
        // In a fight that starts without automatic play, later waves keep the player's choice.
        var isKept = ManualStartKey is not null && Session.getCurrentWave() > 1;
        var isAuto = isKept ? m_isauto : IsAutoAtStart();
        m_isauto = false;
        if (Battle.GetIsHadActionCommandBattle) m_autoBtn.Active = false;
        else SetIsAuto(isAuto);
        shouldExplainManualStart = !isAuto && !isKept && ManualStartKey is not null && !Battle.GetIsHadActionCommandBattle
            && SettingManager.Instance.getAutoBattleOpen() && GetAutoFightEnable();
        UIUtils.SetEnabledColor(m_autoBtn.Get<UISprite>()!, GetAutoFightEnable());
    }

    static int GetCanUseMaxSpeed() => MaxSpeed;

    void updateSpeed(int level)
    {
        m_speed = level;
        if (level is >= 1 and <= MaxSpeed) m_speedLb.Text = $"×{level}";
        Session.setBattleScale(level switch { 2 => 1.5f, 3 => 2, _ => 1 });
    }

    void onClickSpeed()
    {
        updateSpeed(m_speed < GetCanUseMaxSpeed() ? m_speed + 1 : 1);
        SettingManager.Instance.setBattleSpeedTag(m_speed);
    }

    static bool GetAutoFightEnable() => FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_AUTOBATTLE);

    /// <summary>
    /// Null if the player's setting decides whether the fight starts with automatic play. Otherwise, the fight always starts without automatic play,
    /// and this is the key of the text that names the type of fight.
    /// </summary>
    static string? ManualStartKey =>
        DangerousFights.Waits(Session.GetBattleOutpostId()) ? "OUTPOST_TYPE_DIFFICULTY_4"
        : Session.IsFirstChapterBoss ? "OUTPOST_TYPE_DIFFICULTY_3"
        : Battle.getIsPVEBattle ? null : "MIRROR_TITLE_STR";

    static bool IsAutoAtStart() => Battle.Rules.IsDemonstration
        || ManualStartKey is null && !WorldManager.Instance.BoolIsInGuide && SettingManager.Instance.getAutoBattleOpen() && GetAutoFightEnable();

    void ShowAutoUnavailable()
    {
        if (!shouldExplainManualStart) return;
        shouldExplainManualStart = false;
        FlyWordManager.Instance.showSystemTips($"{Text("Common_MAOHAO_Str", Text(ManualStartKey))} {Text("BATTLE_AUTO_OFF_STR")}");
    }

    /// <summary>
    /// Switches automatic play on or off. Shows a message when it ends, since a touch on the beads or the amulet also ends it, which players may not
    /// expect.
    /// </summary>
    public void SetIsAuto(bool isauto)
    {
        if (m_isauto && !isauto) Notify("UNAUTO_COMBAT_MODE");
        m_isauto = isauto;
        Battle.setIsAuto(isauto);
        m_autorotation1.Enabled = m_autorotation2.Enabled = isauto;
        m_autoBtn.Get<UISprite>()!.SpriteName = isauto ? "bead_ember" : "bead_petrol";
    }

    /// <summary>
    /// Ends automatic play because the player has touched the beads or the amulet. Later battles do not start with automatic play either, until the
    /// player switches it on again.
    /// </summary>
    public void EndAutoPlay()
    {
        if (!m_isauto) return;
        SaveAuto(false);
        SetIsAuto(false);
    }

    static void SaveAuto(bool isOn)
    {
        if (Battle.getIsPVEBattle) SettingManager.Instance.setAutoBattleTag(isOn ? SettingDefine.SettingOpenTag.OPEN : SettingDefine.SettingOpenTag.CLOSE);
    }

    void onClickAuto()
    {
        if (WorldManager.Instance.BoolIsInGuide)
        {
            Notify("FUNCTION_IS_NOT_OPEN");
            return;
        }
        if (!GetAutoFightEnable())
        {
            FunctionOpenManager.Instance.FlyupOpenTip(FunctionOpenDefine.FUNC_AUTOBATTLE);
            return;
        }
        var isOn = !m_isauto;
        SaveAuto(isOn);
        if (isOn) Notify("AUTO_COMBAT_MODE");
        SetIsAuto(isOn);
    }

    public void OnBattleTriggerGuide() => m_settingActionUI.HideShow();
}
