namespace Client;

/// <summary>Shows the settings for sound, graphics and battle animations while the battle is paused.</summary>
public sealed partial class BattleSetingWnd : BaseWnd
{
    [Node("qualityNode")] Node m_qualitynode;

    VolumeSettings volumes = null!;
    SettingChoice? quality;
    BattleAnimationSettings? animationSettings;

    public override void SetFrame(Template template) => AddFrame(template, "SETTING_TITLE_STR");

    protected override void init()
    {
        volumes = new VolumeSettings(Node, isTried: false);
        quality = SettingChoice.CreateQualityChoice(m_qualitynode);
        animationSettings = new BattleAnimationSettings(Node);
    }

    protected override void initWnd()
    {
        volumes.Load();
        quality!.Load();
        animationSettings!.Load();
    }

    protected override void onDestroyed()
    {
        quality?.Save();
        animationSettings?.Save();
        Global.schedulerMgr?.resumeGame();
    }
}

/// <summary>The settings of battle animations, as a page of the settings window.</summary>
[Template("Setting/SettingWnd", "shownode/battlenode")]
public sealed partial class BattleSettingPanel : BaseWnd, ISettingPage
{
    BattleAnimationSettings? animationSettings;

    protected override void init() => animationSettings = new BattleAnimationSettings(Node);

    protected override void initWnd() => animationSettings!.Load();

    public void SaveSettingData() => animationSettings?.Save();

    protected override void onDestroyed()
    {
        SaveSettingData();
        Global.schedulerMgr?.resumeGame();
    }
}

/// <summary>
/// The settings for battle animations, and for the skill that the team gets between two waves. Either the player chooses this skill, or the game
/// picks one at random.
/// </summary>
sealed class BattleAnimationSettings
{
    const string Play = "SETTING_PLAY_STR", Skip = "SETTING_UNPLAY_STR";

    readonly SettingChoice[] choices;

    public BattleAnimationSettings(Node page)
    {
        var settings = SettingManager.Instance;
        choices =
        [
            Of("sceneNode", settings.getUnionSkill, settings.SaveUnionSkill, Play, Skip),
            Of("MoveNode", settings.getSkillAnimation, settings.SaveSkillAnimation, Play, Skip),
            Of("BuffNode", settings.getBreakThrough, settings.SaveBuffAnimation, "SETTING_CHOOSEBUFF_STR", "SETTING_RANDOMBUFF_STR"),
            Of("heroNode", settings.getShwoHeroPic, settings.SaveShwoHeroPic, Play, Skip),
        ];
        SettingChoice Of(string row, Func<int> read, Action<int> write, string yes, string no) =>
            new(page.Child(row), read, write, ("high", 1, yes), ("middle", 2, no));
    }

    public void Load() => Array.ForEach(choices, static choice => choice.Load());

    public void Save() => Array.ForEach(choices, static choice => choice.Save());
}
