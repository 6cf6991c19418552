using System.Globalization;
using static Client.ResourceTypeDefine;

namespace Client;

/// <summary>A window about something that is to be built: what it costs, in things, time and gold, and whether the player has it.</summary>
public abstract class BuildingCostWnd(string title) : BaseWnd
{
    const float CellWidth = 116;

    static readonly int[] resources = [ITEM_PROTO_ID_STONE, ITEM_PROTO_ID_STEEL, ITEM_PROTO_ID_NANO, ELECTOR];

    BuildingCostLine? cost;
    Template frame = null!;

    protected Node Left => Node.Child("shownode/buildinginfo/leftinfo");
    protected Node Right => Node.Child("shownode/buildinginfo/rightinfo");

    public void setBgGo(Template frame) => this.frame = frame;

    /// <summary>Where the tutorial points at a line of the cost, from 1.</summary>
    public UIWidget? GetGuideArea(int index) => cost?.AreaOf(index);

    public override void setData(object?[]? list)
    {
        if (m_nsyncnameList.Count == 0) m_nsyncnameList.Add(BuildingCostLine.Cell);
        base.setData(list);
    }

    protected override void init()
    {
        AddFrame(frame, title);
        base.init();
    }

    protected override void onInitLoadCompleted()
    {
        cost = new(Right.Child("resnode/respos"), (Template)m_nsyncObjList[0]!);
        base.onInitLoadCompleted();
    }

    protected override void registEvent()
    {
        base.registEvent();
        Node.Find("shownode/resnode/res4/addBtn")?.OnClick(() => BuyResonManager.Instance.OpenResonByType(ELECTOR));
        Listen(EventCenterType.ITEM_DELETE, _ => ShowOwned());
        Listen(EventCenterType.ITEM_ADD, _ => ShowOwned());
        Listen(EventCenterType.ITEM_UPDATE, _ => ShowOwned());
    }

    protected override void initWnd() => ShowOwned();

    // The cost

    protected void ShowCost(List<IntegerList> needs) => cost?.Show(needs, i => i * CellWidth);

    /// <summary>The time, and what it costs not to wait.</summary>
    protected void ShowTime(Node button, Node immediately, int seconds)
    {
        button.Child("timenode").Active = immediately.Active = seconds != 0;
        Write(button, "timenode/timeLb", ServerDataTimeManager.Instance.getHaveDayInfoTime(seconds));
        var price = BuildingManager.GetCostGoldByLeftTime(seconds);
        Write(immediately, "cost/costLb", price.ToString(CultureInfo.InvariantCulture), CanPay(price) ? ColorDefine.NORMALWHITE : ColorDefine.UnFinishConditionColor);
    }

    protected void FlashMissing() => cost?.FlashMissing();

    /// <summary>Says so when the player has too little gold.</summary>
    protected static bool PaysFor(int seconds)
    {
        var canPay = CanPay(BuildingManager.GetCostGoldByLeftTime(seconds));
        if (!canPay) UIUtils.ShowResNotEnoughNotice(GOLD);
        return canPay;
    }

    static bool CanPay(int price) => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GOLD) >= price;

    void ShowOwned()
    {
        for (var i = 0; i < resources.Length; i++)
        {
            if (Node.Find($"shownode/resnode/res{i + 1}") is { } slot) Write(slot, "resLb", ItemUtil.getItemNum(resources[i]).ToString(CultureInfo.InvariantCulture));
        }
        cost?.UpdateEnough();
    }

    // The building

    /// <summary>Its picture, before a view of the land.</summary>
    protected void ShowPicture(building_protoItem row, int type, int level)
    {
        Show("buildingbgtex", row.bg_icon);
        Show("buildingsp", building_level_proto.Instance.Find($"{type}_{level}")?.res_icon ?? "");
        Write(Left, "namenode/nameLb", Text(row.namekey));

        void Show(string path, string name) => Left.Child(path).GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getBuildingMat(name), null);
    }

    protected static void Write(Node parent, string path, string text, Color? color = null)
    {
        var label = parent.Child(path).Get<UILabel>()!;
        label.Text = text;
        if (color is { } paint) label.Color = paint;
    }

    protected static string Text(string key, params object[] values) => LanguageManager.Instance.getLanStr(key, values);
}
