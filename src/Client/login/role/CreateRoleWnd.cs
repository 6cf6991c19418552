namespace Client;

/// <summary>Lets a new player choose the first hero and a name. The chosen hero is highlighted.</summary>
[Template("CreatRole/CreatRoleWnd")]
public sealed partial class CreateRoleWnd : BaseWnd
{
    const int AxisCount = 5, AxisLength = 68;
    const int RaisedDepth = 10;
    const float ChosenScale = 1.16f;

    static readonly Color unselectedColor = new(0x80, 0x88, 0xB0);

    [Argument] int m_classtype;
    [Argument] string m_randomname = "";
    [Node("lefttop/closeBtn")] UIButton closeBtn;
    [Node("lefttop/titleLb")] UILabel titleLb;
    [Node("lefttop/classnameLb")] UILabel classnameLb;
    [Node("lefttop/classennameLb")] UILabel classennameLb;
    [Node("TopMiddle")] Node TopMiddle;
    [Node("TopMiddle/selectGo")] Node selectGo;
    [Node("TopMiddle/RoleInfo")] Node RoleInfo;
    [Node("TopMiddle/RoleInfo/infoBgTexture")] Node infoBgTexture;
    [Node("TopMiddle/RoleInfo/RoleInfoLb")] UILabel RoleInfoLb;
    [Node("TopMiddle/RoleInfo/introduceLab")] UILabel introduceLab;
    [Node("TopMiddle/RoleInfo/propnode/cj_shuxing/radarmap")] Node radarmap;
    [Node("TopMiddle/RoleInfo/propnode/prop{1..5}Lb")] UILabel[] props;
    [Node("bottomMiddle/hintLb")] UILabel hintLb;
    [Node("bottomMiddle/refusalLb")] UILabel refusalLb;
    [Node("bottomMiddle/NameInput")] UIInput NameInput;
    [Node("bottomMiddle/randomBtn")] UIButton randomBtn;
    [Node("bottomMiddle/CreateBtn")] UIButton CreateBtn;
    [Node("bottomMiddle/tipform")] Node tipform;
    [Node("bottomMiddle/tipform/tipLb")] UILabel tipLb;
    [Node("RoleTex/*")] UITexture[] m_roleTexList;
    [Node("FlashSp")] UISprite FlashSp;
    [Node("FlashPos")] Node FlashPos;
    [Node("stageGo")] Node stageGo;
    [Node("toucharea")] Node toucharea;

    readonly List<CreateRoleClassTypeCell> m_classtypecells = [];
    RadarMap m_radar = null!;
    TipDisAppearTween m_tip = null!;
    int m_lastSelectedClass;
    float m_initInfoX;
    bool m_isinit;

    protected override void init()
    {
        m_hadbackfunc = true;
        m_initInfoX = RoleInfo.LocalPosition.X;
        m_tip = tipform.Add<TipDisAppearTween>();
        FlashSp.Node.Active = false;
        InitRadar();
        InitClasses();
        m_isinit = true;
    }

    /// <summary>Places the axes of the radar chart. The first axis points up, and the others follow clockwise.</summary>
    void InitRadar()
    {
        m_radar = radarmap.GetOrAdd<RadarMap>();
        var step = MathF.Tau / AxisCount;
        m_radar.init(AxisCount + 1, [0, .. Enumerable.Repeat(AxisLength, AxisCount)], [.. Enumerable.Range(0, AxisCount + 1).Select(i => -2 * step * (i - 1))]);
    }

    void InitClasses()
    {
        foreach (var type in class_proto.Instance._table.Select(row => row.Number).Order())
        {
            var cell = TopMiddle.Child($"classtype_{type}").GetOrAdd<CreateRoleClassTypeCell>();
            (cell.p_getIsSelected, cell.p_onChooseClassType) = (getIsSelected, onChooseClassType);
            cell.setData(type);
            m_classtypecells.Add(cell);
        }
        foreach (var figure in m_roleTexList) figure.Color = unselectedColor;
    }

    protected override void initFixLb()
    {
        for (var i = 0; i < props.Length; i++) props[i].Text = Text($"ROLE_PROP_ATTR_STR_{i + 1}");
    }

    protected override void registEvent()
    {
        closeBtn.Node.OnClick(onCloseWnd);
        randomBtn.Node.OnClick(onClickRandom);
        NameInput.LimitName();
        NameInput.Changed += _ => ShowRefusal("");
        CreateBtn.Node.OnClick(onClickCreate);
        toucharea.GetOrAdd<PloygonTouchArea>().onClick = OnClickRole;
    }

    protected override void initWnd()
    {
        updateClassTypeSelect();
        NameInput.Value = m_randomname;
        onInitClassType(m_classtype);
    }

    /// <summary>Shows a random name that the server proposes. If the proposal is for a different hero class, selects this class.</summary>
    public void setRandomName(int classType, string name)
    {
        if (!m_isinit) return;
        m_randomname = name;
        if (classType == m_classtype)
        {
            NameInput.Value = name;
            return;
        }
        m_classtype = classType;
        initWnd();
    }

    public void onReveCreateRoleFailed(int errorId)
    {
        if (!m_isinit) return;
        m_tip.StopAction();
        tipLb.Text = Text($"Error_{errorId}");
        m_tip.PlayForwad(3, 1);
        ShowRefusal(tipLb.Text);
    }

    /// <summary>Shows why the name was refused, in place of the hint, until the player changes the name.</summary>
    void ShowRefusal(string text)
    {
        refusalLb.Text = text;
        (refusalLb.Node.Active, hintLb.Node.Active) = (text.Length > 0, text.Length == 0);
    }

    public bool getIsSelected(int classtype) => classtype == m_classtype;

    public void onChooseClassType(int classtype)
    {
        if (classtype != m_classtype) onInitClassType(classtype);
    }

    void onInitClassType(int classtype)
    {
        if (class_proto.Instance.FindById(classtype) is not { isopen: not 0 })
        {
            Notify("CREATE_ROLE_CLASS_UNOPEN_TIP_STR");
            return;
        }
        m_classtype = classtype;
        updateClassTypeSelect();
    }

    void updateClassTypeSelect()
    {
        if (class_proto.Instance.FindById(m_classtype) is not { } row) return;
        if (m_lastSelectedClass != m_classtype) OnSelectedRole(m_classtype);
        foreach (var cell in m_classtypecells) cell.UpdateIsSelected();
        m_radar.SetDatas([row.survive / 100f, row.output / 100f, row.control / 100f, row.burst / 100f, row.aid / 100f]);
        (classnameLb.Text, classennameLb.Text) = (Text(row.zh_name), Text(row.en_name));
        introduceLab.Text = Text(row.introdue);
    }

    /// <summary>Highlights a hero class: its button, its description and its figure.</summary>
    void OnSelectedRole(int classType)
    {
        var button = m_classtypecells[classType - 1].Node.LocalPosition;
        selectGo.LocalPosition = button;
        var isLeft = classType <= 2;
        infoBgTexture.LocalScale = new Vector3(isLeft ? 1 : -1, 1, 1);
        RoleInfo.LocalPosition = new Vector3(isLeft ? m_initInfoX : -m_initInfoX, button.Y + 47, 0);
        UIUtils.addAlphaTween(RoleInfo, 0, 0, 0.6f, 0, 1, false, TweenMethod.EaseOut, TweenStyle.Once);
        if (m_lastSelectedClass != 0) SetHighlighted(m_roleTexList[m_lastSelectedClass - 1], false);
        var figure = m_roleTexList[classType - 1];
        SetHighlighted(figure, true);
        Flash(figure, FlashPos.Child($"{classType}").LocalPosition);
        m_lastSelectedClass = classType;
    }

    static void SetHighlighted(UITexture figure, bool isChosen)
    {
        figure.Depth += isChosen ? RaisedDepth : -RaisedDepth;
        figure.Color = isChosen ? Color.White : unselectedColor;
        figure.Node.LocalScale = new Vector3(isChosen ? ChosenScale : 1);
        if (figure.Source is Picture picture) NamedPicture.Show(figure, (isChosen ? "cheer_" : "stand_") + HeroName(picture));
    }

    void Flash(UITexture figure, Vector3 position)
    {
        FlashSp.Node.Active = true;
        FlashSp.SpriteName = $"{(figure.Source is Picture picture ? HeroName(picture) : "")}_tu1";
        FlashSp.Node.LocalPosition = stageGo.LocalPosition = position;
        FlashSp.Node.Get<UITweenAlpha>()?.Restart();
    }

    static string HeroName(Picture picture) => picture.Name[(picture.Name.IndexOf('_') + 1)..];

    void OnClickRole(Node node)
    {
        if (int.TryParse(node.Name.Replace("Texture", ""), CultureInfo.InvariantCulture, out var type)) onChooseClassType(type);
    }

    void onClickRandom() => CreateRoleManager.Instance.send_random_create_role_c2s(m_classtype);

    void onClickCreate()
    {
        var name = NameInput.PlainText();
        if (name.Length == 0) Notify("CREATE_ROLE_DEFAULT_NAME_STR");
        else CreateRoleManager.Instance.send_create_role_request_c2s(StringUtils.getArabicSupportStr(name), m_classtype);
    }

    protected override void onClickBackFunc()
    {
        // Ignores the back key while the role is being created. Otherwise, the key would open the start screen, which would still be open when the
        // game starts.
        if (!LoadingManager.Instance.ActiveTypes.Any()) onCloseWnd();
    }

    void onCloseWnd()
    {
        SoundManager.Instance.playUIEffectSound("back.mp3");
        PopWindowManager.Instance.hide(WndNameDefine.CREATE_ROLE, false);
        PopWindowManager.Instance.open(WndNameDefine.LOGINBG);
    }
}
