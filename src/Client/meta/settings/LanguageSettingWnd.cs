namespace Client;

/// <summary>Lets the player choose the game's language, or the language of a guild or of a guild search.</summary>
public sealed partial class LanguageSettingWnd : BaseWnd
{
    const int AllLanguages = 0, NoLimit = -1;

    [Argument] LanguageSettingArgs m_data = new();
    [Node("node/contentview/content")] QorGridList m_grid;

    public override void SetFrame(Template template) => AddFrame(template, "SETTING_LANGUAGE_CHANGE_STR");

    protected override void init()
    {
        m_grid.OnCreateCell += node =>
        {
            var cell = node.GetOrAdd<LanguageSettingCell>();
            (cell.p_onchooseLanguge, cell.p_getCurrentLanguage, cell.p_reinitChoose) = (onChooseLanguage, onGetCurrentlanguage, onUpdateAllCell);
        };
        m_grid.init();
    }

    protected override void initWnd()
    {
        var languages = PlatformManager.Instance.CurPlatform.ChannelType == PlatformChannelType.Orrin
            ? [(int)ELanguage.ZH_CN, (int)ELanguage.ZH_TW]
            : mutil_language_setting.Instance._table.Select(static row => row.Number);
        var sorted = languages.OrderBy(static id => mutil_language_setting.Instance.FindById(id)?.order);
        m_grid.SetData([.. Extras().Concat(sorted).Cast<object>()]);
    }

    IEnumerable<int> Extras() => m_data.p_settingtype switch
    {
        LanguageSettingType.NoLimitLanguage => [NoLimit, AllLanguages],
        LanguageSettingType.LeagueSearchLanguage => [AllLanguages],
        _ => [],
    };

    int onGetCurrentlanguage() => m_data.p_settingtype != LanguageSettingType.GameLanguage && m_data.p_currentlanguage != LanguageSettingArgs.None
        ? m_data.p_currentlanguage
        : (int)GameLanguageManager.Instance.Lan;

    void onUpdateAllCell()
    {
        foreach (var node in m_grid.Node.Children) node.Get<LanguageSettingCell>()?.SetUnChoose();
    }

    void MarkCurrent()
    {
        foreach (var node in m_grid.Node.Children) node.Get<LanguageSettingCell>()?.Refresh();
    }

    void onChooseLanguage(int id)
    {
        if (m_data.p_settingtype == LanguageSettingType.GameLanguage)
        {
            ChangeLanguage(id);
            return;
        }
        if (m_data.p_chooseLanguage is not { } choose) return;
        choose(id);
        CloseWnd(false);
    }

    void ChangeLanguage(int id)
    {
        if (id == (int)GameLanguageManager.Instance.Lan) GameLanguageManager.Instance.switchLanguage((ELanguage)id, () => CloseWnd(false));
        else if (mutil_language_setting.Instance.FindById(id) is not { isopen: not 0 }) FlyWordManager.Instance.showSystemTipsWithLanguageKey("SETTING_LANGUAGE_UN_OPEN_STR");
        else DialogManager.Instance.showDialog(Text("SETTING_LANGUAGE_CHANGE_TIP"), _ => GameLanguageManager.Instance.switchLanguage((ELanguage)id, Restart), _ => MarkCurrent());
    }

    void Restart()
    {
        GameStart.Instance.restartGame(false);
        Hide();
    }
}
