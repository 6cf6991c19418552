namespace Client;

/// <summary>A language in the list, with whether it is available and chosen.</summary>
public sealed partial class LanguageSettingCell : QorBaseCell
{
    public const string CHOOSESTR = "jiugongge_xuanzeduihao";
    public const string UNCHOOSESTR = "jiugongge_zhuangtaidi_weidianji";

    /// <summary>Entries that are not single languages.</summary>
    const int AllLanguages = 0, NoLimit = -1;

    const float ClosedAlpha = 0.4f;

    [Node("bgsp/nameLb")] UILabel m_nameLb;
    [Node("bgsp")] UISprite m_selectBtn;

    int m_languageId;
    bool is_init;
    bool is_havedata;
    bool m_pass;
    bool isDragged;

    /// <summary>Called with the chosen language.</summary>
    public Action<int>? p_onchooseLanguge;

    /// <summary>Returns the chosen language. If null, the game's own language is marked.</summary>
    public Func<int>? p_getCurrentLanguage;

    /// <summary>Removes the mark from all cells of the list.</summary>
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
            (int)ELanguage.AR => ArabicText.Shape(Row?.name ?? "", easternDigits: true),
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
        if (!isDragged) FlyWordManager.Instance.showSystemTipsWithLanguageKey("LANGUAGE_NOTOPEN_STR");
    }

    /// <summary>Restores the mark on the chosen cell, which the press has removed.</summary>
    void MarkCurrent()
    {
        foreach (var node in Node.Parent?.Children ?? [Node]) node.Get<LanguageSettingCell>()?.Refresh();
    }
}
