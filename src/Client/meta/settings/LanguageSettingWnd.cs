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
        m_grid.InitWith<LanguageSettingCell>(cell =>
        {
            cell.p_onchooseLanguge = onChooseLanguage;
            cell.p_getCurrentLanguage = onGetCurrentlanguage;
            cell.p_reinitChoose = onUpdateAllCell;
        });
    }

    protected override void initWnd()
    {
        var languages = PlatformManager.Instance.CurPlatform.ChannelType == PlatformChannelType.Orrin
            ? [(int)ELanguage.ZH_CN, (int)ELanguage.ZH_TW]
            : mutil_language_setting.Instance._table.Select(static row => row.Number);
        var sorted = languages.OrderBy(static id => mutil_language_setting.Instance.FindById(id)?.order);
        m_grid.SetData([.. ExtraEntries().Concat(sorted).Cast<object>()]);
    }

    IEnumerable<int> ExtraEntries() => m_data.p_settingtype switch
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
        else if (mutil_language_setting.Instance.FindById(id) is not { isopen: not 0 }) Notify("SETTING_LANGUAGE_UN_OPEN_STR");
        else DialogManager.Instance.showDialog(Text("SETTING_LANGUAGE_CHANGE_TIP"), _ => GameLanguageManager.Instance.switchLanguage((ELanguage)id, Restart), _ => MarkCurrent());
    }

    void Restart()
    {
        GameStart.Instance.restartGame(false);
        Hide();
    }
}

public sealed partial class LanguageSettingCell : QorBaseCell
{
    public const string CHOOSESTR = "jiugongge_xuanzeduihao";
    public const string UNCHOOSESTR = "jiugongge_zhuangtaidi_weidianji";

    /// <summary>The entry "All languages", for guilds that are open to players of every language.</summary>
    const int AllLanguages = 0;
    /// <summary>The entry "Any language", which only exists in the search for guilds.</summary>
    const int NoLimit = -1;

    const float ClosedAlpha = 0.4f;

    [Node("bgsp/nameLb")] UILabel m_nameLb;
    [Node("bgsp")] UISprite m_selectBtn;

    int m_languageId;
    bool is_init;
    bool is_havedata;
    bool m_pass;
    bool isDragged;

    public Action<int>? p_onchooseLanguge;

    /// <summary>Returns the language to mark as chosen. If this function is not set, the game's own language is marked.</summary>
    public Func<int>? p_getCurrentLanguage;

    /// <summary>Called to deselect all languages in the list.</summary>
    public Action? p_reinitChoose;

    bool IsClosed => m_languageId is not (AllLanguages or NoLimit) && Row?.isopen == 0;

    mutil_language_settingItem? Row => mutil_language_setting.Instance.FindById(m_languageId);

    public override void SetData(object data)
    {
        m_languageId = (int)data;
        is_havedata = true;
        if (!is_init) Init();
        Refresh();
    }

    public override object? GetData() => is_havedata ? m_languageId : null;

    public override object? GetDataId() => GetData();

    public void SetUnChoose() => m_selectBtn.SpriteName = UNCHOOSESTR;

    void Init()
    {
        is_init = true;
        m_selectBtn.Node.Add<QorDragScrollView>();
        m_selectBtn.Node.OnPress(OnPress);
        m_selectBtn.Node.Touched.DragStart = _ => isDragged = true;
    }

    internal void Refresh()
    {
        if (!is_havedata) return;
        m_nameLb.Text = m_languageId switch
        {
            NoLimit => Text("LANGUAGE_UNLIMIT_LANGUAGE_STR"),
            AllLanguages => Text("LANGUAGE_ALL_LANGUAGE_STR"),
            (int)ELanguage.AR => ArabicText.Normalize(Row?.name ?? "", easternDigits: true),
            _ => Row?.name ?? "",
        };
        m_selectBtn.Color = IsClosed ? Color.Black : Color.White;
        m_nameLb.Alpha = IsClosed ? ClosedAlpha : 1;
        var current = p_getCurrentLanguage?.Invoke() ?? (int)GameLanguageManager.Instance.Lan;
        m_selectBtn.SpriteName = current == m_languageId ? CHOOSESTR : UNCHOOSESTR;
    }

    void OnPress(bool pressed)
    {
        if (pressed)
        {
            isDragged = false;
            m_pass = !IsClosed;
            p_reinitChoose?.Invoke();
            m_selectBtn.SpriteName = CHOOSESTR;
            return;
        }
        if (m_pass && !isDragged)
        {
            p_onchooseLanguge?.Invoke(m_languageId);
            return;
        }
        MarkCurrent();
        // Explains why the language cannot be chosen, unless the player was only scrolling the list.
        if (!isDragged) Notify("LANGUAGE_NOTOPEN_STR");
    }

    /// <summary>Marks the chosen language again, because the press on this cell has removed the mark.</summary>
    void MarkCurrent()
    {
        foreach (var node in Node.Parent?.Children ?? [Node]) node.Get<LanguageSettingCell>()?.Refresh();
    }
}

/// <summary>The purpose for which a language is chosen.</summary>
public enum LanguageSettingType
{
    GameLanguage = 1,
    /// <summary>The list starts with an entry for all languages.</summary>
    LeagueSearchLanguage = 2,
    /// <summary>
    /// The list starts with the entries "Any language" and "All languages". In the search for guilds, both entries find all guilds.
    /// </summary>
    NoLimitLanguage = 3,
}

/// <summary>The arguments of the language window.</summary>
/// <param name="chooseaction">Called with the chosen language. Not used when choosing the game's own language.</param>
/// <param name="currentlanguage">The language that is marked at the start. Not used when choosing the game's own language.</param>
public sealed class LanguageSettingArgs(
    LanguageSettingType settingtype = LanguageSettingType.GameLanguage, Action<int>? chooseaction = null, int currentlanguage = LanguageSettingArgs.None)
{
    public const int None = -2;

    public LanguageSettingType p_settingtype = settingtype;
    public Action<int>? p_chooseLanguage = chooseaction;
    public int p_currentlanguage = currentlanguage;
}
