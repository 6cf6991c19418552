/*
 * Builds the markers above plots and fruit trees and keeps their texts current. Each marker is a
 * pair: a FarmHead holds the record and the template name, and a FarmHeadUI on the marker's node
 * shows the record. Fill connects the two, and setData stores the record before it calls initUI.
 * The markers with a countdown then refresh themselves in OnUpdate. The create methods of
 * HeadManager attach a new marker to a model and return it, so that the caller can remove it
 * later.
 */
namespace Client;

public abstract class FarmHead<TRecord, TSign>(TRecord data, string template) : CitySign(template) where TRecord : class where TSign : FarmHeadUI<TRecord>, new()
{
    TRecord m_data = data;
    TSign? m_headUI;

    public void ReSetData(TRecord data)
    {
        // Before Fill has run there is no UI to update, so the record is kept here and Fill passes
        // on the latest one.
        m_data = data;
        m_headUI?.setData(data);
    }

    public override void updatePos() => Place(m_headUI?.GetTopForm(), m_topform);

    protected override void Fill(Node head)
    {
        m_headUI = head.Add<TSign>();
        m_headUI.setData(m_data);
    }
}

public abstract class FarmHeadUI<TRecord> : WoxComponent where TRecord : class
{
    /// <summary>
    /// Null until the first setData, which Fill calls after it has added the component. Code that
    /// can run earlier, such as onCreated, must not rely on it.
    /// </summary>
    protected TRecord m_data { get; private set; } = null!;

    public Node GetTopForm() => Node.Child("toppos");

    public void setData(TRecord data)
    {
        m_data = data;
        initUI();
    }

    protected virtual void initUI() { }

    /// <summary>Returns a text such as "Ripe in 01:20:40".</summary>
    protected static string RipeningTimeText(int seconds) => HtmlUtils.getUIColorText(
        Text("FARMLAND_RIPELEFTTIME_STR", HtmlUtils.getUIColorText(ServerDataTimeManager.Instance.getHaveDayInfoTime(seconds), ColorDefine.NEW_GREEN_HTML)), ColorDefine.NEW_WHITE_HTML);
}

public sealed class BuildingCropHead(FarmLandGridVo data) : FarmHead<FarmLandGridVo, BuildingCropHeadUI>(data, "FarmLand/FarmInfoHead")
{
    /// <summary>
    /// The markers of plots choose this layer, while FruitLeftTimeHead keeps the one from its base
    /// class.
    /// </summary>
    protected override Node? Layer => UIManager.Instance.mainUIUpHeadLayer;
}

[Template("FarmLand/FarmInfoHead")]
public sealed partial class BuildingCropHeadUI : FarmHeadUI<FarmLandGridVo>
{
    [Node("toppos/infonode/namenode/nameLb")] UILabel m_nameLb;
    [Node("toppos/infonode/lefttimeLb")] UILabel m_lefttimeLb;

    readonly IntervalTimer m_second = new();

    protected override void initUI()
    {
        m_nameLb.Text = m_data.p_protodata is { } crop ? Text(crop.name_key) : "";
        initLefttime();
    }

    protected override void OnUpdate()
    {
        // Once the label is hidden, the countdown stops, and only a new call of setData can show
        // it again.
        if (m_lefttimeLb.Node.Active && m_second.Tick(World.Clock.Delta)) initLefttime();
    }

    void initLefttime()
    {
        // An empty plot has nothing to ripen and a ripe one has no time left, so only a growing
        // crop shows the label.
        m_lefttimeLb.Node.Active = !m_data.GetIsRipe() && !m_data.GetIsEmpty();
        if (m_lefttimeLb.Node.Active) m_lefttimeLb.Text = RipeningTimeText(m_data.GetRipeLeftTime());
    }
}

/// <summary>A marker for ripe crops. The game itself marks ripe crops with an effect, so only scripts use this marker.</summary>
public sealed class BuildingCropRipeHead(FarmLandGridVo data) : FarmHead<FarmLandGridVo, BuildingCropRipeHeadUI>(data, "FarmLand/FarmRipeHead")
{
    protected override Node? Layer => UIManager.Instance.mainUIUpHeadLayer;
}

public sealed class BuildingCropRipeHeadUI : FarmHeadUI<FarmLandGridVo>;

public sealed class FarmPestHead(FarmLandGridVo data) : FarmHead<FarmLandGridVo, FarmPestHeadUI>(data, "FarmLand/FarmPestHead")
{
    protected override Node? Layer => UIManager.Instance.mainUIUpHeadLayer;
}

[Template("FarmLand/FarmPestHead")]
public sealed partial class FarmPestHeadUI : FarmHeadUI<FarmLandGridVo>
{
    /// <summary>
    /// At 3 frames per second, each picture of the beetle stays for a third of a second.
    /// </summary>
    const int CrawlFramesPerSecond = 3;

    [Node("toppos/pestnode/finishsp")] UISprite m_pestSp;

    protected override void onCreated()
    {
        // Added in onCreated because the animation does not depend on the record. In initUI, each
        // setData would add another animation to the same sprite.
        var crawling = m_pestSp.Node.Add<QorSpriteAnimation>();
        (crawling.namePrefix, crawling.framesPerSecond) = ("beetle", CrawlFramesPerSecond);
        crawling.Play();
    }
}

/// <summary>A marker that shows visitors that they can take some of the crop.</summary>
public sealed class FarmStealHead(FarmLandGridVo data) : FarmHead<FarmLandGridVo, FarmStealHeadUI>(data, "FarmLand/FarmStealHead")
{
    protected override Node? Layer => UIManager.Instance.mainUIUpHeadLayer;
}

public sealed class FarmStealHeadUI : FarmHeadUI<FarmLandGridVo>;

/// <summary>A marker with the time until a tree's fruit is ripe.</summary>
public sealed class FruitLeftTimeHead(FruitTreeVo data) : FarmHead<FruitTreeVo, FruitLeftTimeHeadUI>(data, "FarmLand/FruitLefttimeHead");

[Template("FarmLand/FruitLefttimeHead")]
public sealed partial class FruitLeftTimeHeadUI : FarmHeadUI<FruitTreeVo>
{
    [Node("toppos/infonode")] Node m_infonode;
    [Node("toppos/infonode/lefttimeLb")] UILabel m_lefttimeLb;

    readonly IntervalTimer m_second = new();

    protected override void initUI()
    {
        // Hides the node around the label, not the component's own node. When the countdown
        // reaches ripeness, this also ends the refreshes in OnUpdate.
        m_infonode.Active = !m_data.GetIsRipe();
        if (m_infonode.Active) m_lefttimeLb.Text = RipeningTimeText(m_data.GetRipeLeftTime());
    }

    protected override void OnUpdate()
    {
        if (m_infonode.Active && m_second.Tick(World.Clock.Delta)) initUI();
    }
}

public sealed partial class HeadManager
{
    /// <summary>
    /// Each call makes another marker. Callers therefore keep the result in a field and call again
    /// only if that field is null, as BuildingCrop does with ??=.
    /// </summary>
    public BuildingCropHead createBuildingCropHead(BaseModel owner, FarmLandGridVo data) => Show(new BuildingCropHead(data), head => head.AddToParent(owner));
    [ForScripts] public BuildingCropRipeHead createBuildingCropRipeHead(BaseModel owner, FarmLandGridVo data) => Show(new BuildingCropRipeHead(data), head => head.AddToParent(owner));
    public FarmPestHead createBuildingCropPestHead(BaseModel owner, FarmLandGridVo data) => Show(new FarmPestHead(data), head => head.AddToParent(owner));
    public FarmStealHead createFarmStealHead(BaseModel owner, FarmLandGridVo data) => Show(new FarmStealHead(data), head => head.AddToParent(owner));
    public FruitLeftTimeHead createFruitLeftTimeHead(BaseModel owner, FruitTreeVo data) => Show(new FruitLeftTimeHead(data), head => head.AddToParent(owner));
}
