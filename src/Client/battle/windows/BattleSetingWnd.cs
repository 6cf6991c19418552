namespace Client;

/// <summary>Shows the settings for sound, graphics and battle animations while the battle is paused.</summary>
public sealed partial class BattleSetingWnd : BaseWnd
{
    [Node("qualityNode")] Node m_qualitynode;

    SettingVolumes volumes = null!;
    SettingChoice? quality;
    BattleShowChoices? shows;

    public override void SetFrame(Template template) => AddFrame(template, "SETTING_TITLE_STR");

    protected override void init()
    {
        volumes = new SettingVolumes(Node, isTried: false);
        quality = SettingChoice.OfQuality(m_qualitynode);
        shows = new BattleShowChoices(Node);
    }

    protected override void initWnd()
    {
        volumes.Load();
        quality!.Load();
        shows!.Load();
    }

    protected override void onDestroyed()
    {
        quality?.Save();
        shows?.Save();
        Global.schedulerMgr?.resumeGame();
    }
}

/// <summary>The settings of battle animations, as a page of the settings window.</summary>
[Template("Setting/SettingWnd", "shownode/battlenode")]
public sealed partial class BattleSettingPanel : BaseWnd, ISettingPage
{
    BattleShowChoices? shows;

    protected override void init() => shows = new BattleShowChoices(Node);

    protected override void initWnd() => shows!.Load();

    public void SaveSettingData() => shows?.Save();

    protected override void onDestroyed()
    {
        SaveSettingData();
        Global.schedulerMgr?.resumeGame();
    }
}

/// <summary>
/// The settings for battle animations, and the setting for whether the player chooses the skill that the team gets between two waves.
/// </summary>
sealed class BattleShowChoices
{
    const string Play = "SETTING_PLAY_STR", Skip = "SETTING_UNPLAY_STR";

    readonly SettingChoice[] choices;

    public BattleShowChoices(Node page)
    {
        var settings = SettingManager.Instance;
        choices =
        [
            Of("sceneNode", settings.getUnionSkill, settings.SaveUnionSkill, Play, Skip),
            Of("MoveNode", settings.getSkillAnimation, settings.SaveSkillAnimation, Play, Skip),
            Of("BuffNode", settings.getBreakThrough, settings.SaveBuffAnimation, "SETTING_CHOOSEBUFF_STR", "SETTING_RANDOMBUFF_STR"),
            Of("heroNode", settings.getShwoHeroPic, settings.SaveShwoHeroPic, Play, Skip),
        ];
        SettingChoice Of(string row, Func<int> read, Action<int> write, string yes, string no) => new(page.Child(row), read, write, ("high", 1, yes), ("middle", 2, no));
    }

    public void Load() => Array.ForEach(choices, static choice => choice.Load());

    public void Save() => Array.ForEach(choices, static choice => choice.Save());
}
