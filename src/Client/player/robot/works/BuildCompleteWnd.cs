using static Client.Event;

namespace Client;

/// <summary>Lets the player keep one of two robots. Special robots can be exchanged for others first.</summary>
public sealed partial class BuildCompleteWnd : BaseWnd
{
    const string PreferenceKey = "RobotShowChoose", ChoiceSound = "ui_zhuangbeixuanze.mp3";
    const int PriceRow = 10, Left = 1;
    const float ExchangeDelay = 0.5f;

    /// <summary>The left or the right robot on offer.</summary>
    sealed class Side(Node node, Vector3 position, Node offer)
    {
        public Node Node => node;
        public Vector3 Place => position;
        public Node Offer => offer;
        public Node Keep { get; } = offer.Child("keepSp");
        public QorPlayAnimtion Motion { get; } = offer.GetOrAdd<QorPlayAnimtion>();
        public RoleDollCon? Robot;
    }

    [Argument] List<ItemVo> options;
    [Argument] bool isSpecial;
    [Asset(PathManager.ROLE_DOLLCON_PATH)] Template dollPanel;
    [Node("NormalNode/{LeftNode,RightNode}")] Node[] sideNodes;
    [Node("NormalNode/orLb")] UILabel orLb;
    [Node("NormalNode/orLb/helpBtn")] Node helpBtn;
    [Node("NormalNode/TopNode")] Node m_topNode;
    [Node("NormalNode/TopNode/Label")] UILabel m_titleLb;
    [Node("NormalNode/TopNode/ShowTips/bg")] Node m_toggle;
    [Node("NormalNode/TopNode/ShowTips/bg/icon")] Node m_tick;
    [Node("NormalNode/BottomNode")] Node m_bottomNode;
    [Node("NormalNode/BottomNode/HeroListBtn")] Node m_heroListBtn;
    [Node("NormalNode/BottomNode/ReturnBtn")] Node m_returnBtn;
    [Node("NormalNode/BottomNode/ReturnBtn/Label")] UILabel m_returnLb;
    [Node("NormalNode/UpdateBtn")] Node m_updateBtn;
    [Node("NormalNode/UpdateBtn/{LeftBuyBtn,RightBuyBtn}")] Node[] m_againBtns;
    [Node("NormalNode/UpdateBtn/{LeftBuyBtn,RightBuyBtn}/btnLb")] UILabel[] m_againLbs;
    [Node("NormalNode/UpdateBtn/{LeftBuyBtn,RightBuyBtn}/costnode/costSp")] UISprite[] m_costSps;
    [Node("NormalNode/UpdateBtn/{LeftBuyBtn,RightBuyBtn}/costnode/costLb")] PriceLabel[] m_costLbs;

    Side[] sides = [];
    bool isRequestSent;

    static (int Resource, int Amount) Price =>
        robot_common_proto.Instance.FindById(PriceRow)?.defaultvalue is [var resource, var amount, ..] ? (resource, amount) : default;

    /// <summary>Whether the window closes as soon as the player has chosen a robot. If not, it shows the chosen robot first.</summary>
    static bool ShouldCloseAfterChoice { get => Preferences.GetInt(PreferenceKey) == 1; set => Preferences.SetInt(PreferenceKey, value ? 1 : 0); }

    /// <summary>
    /// The number of choices offered so far. Each animation stores this number when it starts. If the number has changed by the time the animation
    /// ends, its callback does nothing.
    /// </summary>
    int choiceNumber;

    /// <summary>Whether the player has chosen one of the robots. False again when the next robots are offered.</summary>
    bool isChosen;
    bool isNextWaiting;

    /// <summary>Highlights the robot that the player has chosen, once the servers have confirmed the choice.</summary>
    /// <param name="index">1 for the left robot, 2 for the right one.</param>
    public void choseCellSuc(int index)
    {
        SoundManager.Instance.playUIEffectSound(ChoiceSound);
        var chosen = sides[index == Left ? 0 : 1];
        isChosen = true;
        var now = choiceNumber;
        chosen.Motion.Play("Position_dianji", () =>
        {
            if (now == choiceNumber) HideFunc(chosen);
        }, canReset: true);
        chosen.Offer.Get<UIEffect>()?.play();
    }

    /// <summary>Lets the player choose again after an error, for example because the bag is full.</summary>
    public void OnChoiceRefused() => isRequestSent = false;

    protected override void init() => sides = [.. sideNodes.Select(static node => new Side(node, node.LocalPosition, node.Child("cellGo")))];

    protected override void initFixLb()
    {
        foreach (var label in m_againLbs) label.Text = Text("ROBOT_AGAIN_STR");
        foreach (var side in sides) side.Keep.Child("keepLb").Get<UILabel>()!.Text = Text("ROBOT_KEEP_STR");
    }

    protected override void onInitLoadCompleted()
    {
        foreach (var side in sides)
        {
            side.Robot = dollPanel.Create(side.Offer.Child("DollPosition")).Add<RoleDollCon>();
            side.Robot.p_alwaysShowsAbility = true;
            side.Robot.Arrange(side.Offer.Child("parts"));
        }
    }

    protected override void registEvent()
    {
        foreach (var (i, side) in sides.Index())
        {
            side.Keep.OnClick(() => Choose(i + 1));
            side.Offer.OnClick(() => ShowDetails(side));
            m_againBtns[i].OnClick(() => AskToExchange(i + 1));
        }
        m_toggle.OnClick(() =>
        {
            ShouldCloseAfterChoice = !ShouldCloseAfterChoice;
            UpdateGotoUI();
        });
        helpBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.EXPLAIN_WND, [(int)ExplainDefine.ExplainType.ROBOT]));
        m_returnBtn.OnClick(CloseOrShowNext);
        m_heroListBtn.OnClick(() =>
        {
            isNextWaiting = false;
            CloseOrShowNext();
            PopWindowManager.Instance.open(WndNameDefine.HEROLIST_WND);
        });
        Subscribe(ROBOT_UPDATESPECIALCON, ShowExchange);
    }

    /// <summary>Offers the next two robots. If the window still shows the robot that was chosen before, this is postponed.</summary>
    protected override void initWnd()
    {
        if (isChosen) isNextWaiting = true;
        else ShowOffer();
    }

    void ShowOffer()
    {
        isRequestSent = isChosen = isNextWaiting = false;
        choiceNumber++;
        m_titleLb.Text = Text(isSpecial ? "BUILD_CHOSESPECIALROBOT_STR" : "ROBOT_WHO_STAYS_STR");
        m_topNode.Active = orLb.Node.Active = true;
        foreach (var (i, side) in sides.Index())
        {
            side.Node.Active = i < options.Count;
            side.Node.LocalPosition = side.Place;
            side.Keep.Active = true;
            if (i < options.Count) side.Robot!.SetData(options[i]);
        }
        UpdateGotoUI();
        m_bottomNode.Active = false;
    }

    void UpdateGotoUI()
    {
        m_tick.Active = ShouldCloseAfterChoice;
        m_updateBtn.Active = isSpecial;
        var (resource, amount) = Price;
        foreach (var sprite in m_costSps) sprite.SpriteName = ItemUtil.getRespath(resource);
        foreach (var label in m_costLbs) label.Show(resource, amount);
    }

    static void ShowDetails(Side side)
    {
        if (side.Robot?.GetData() is ItemVo robot)
            TipsManager.Instance.DirectOpenRobotTips(robot.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO), side.Node.Position, 0, 0);
    }

    void Choose(int side)
    {
        if (isRequestSent) return;
        isRequestSent = true;
        SoundManager.Instance.playUIEffectSound(ChoiceSound);
        if (isSpecial) ItemManager.Instance.send_robot_exclusive_choose_c2s((byte)side);
        else BuildManager.Instance.send_robot_choose_product_c2s((byte)side);
    }

    /// <summary>
    /// Offers to exchange a special robot for another one, for gold. The player can only choose a robot again when the new one is visible. Otherwise,
    /// the player could take a robot without having seen it.
    /// </summary>
    void AskToExchange(int side)
    {
        if (isRequestSent) return;
        DialogManager.Instance.AskBeforePaying(Price.Amount, () =>
        {
            isRequestSent = true;
            ItemManager.Instance.send_robot_exclusive_retry_c2s((byte)side);
        }, Text("UPDATEROBOT_INFO_STR", Price.Amount));
    }

    void ShowExchange(byte index, ItemVo robot)
    {
        var sideIndex = index == Left ? 0 : 1;
        sides[sideIndex].Motion.Play("Position_qiehuan", canReset: true);
        var now = choiceNumber;
        DelayCall(ExchangeDelay, () =>
        {
            if (now != choiceNumber) return;
            options[sideIndex] = robot;
            SoundManager.Instance.playUIEffectSound(ChoiceSound);
            sides[sideIndex].Robot!.SetData(robot);
            isRequestSent = false;
        });
    }

    /// <summary>Hides the robot that was not chosen. If <see cref="ShouldCloseAfterChoice"/> is set, closes the window instead.</summary>
    void HideFunc(Side chosen)
    {
        if (ShouldCloseAfterChoice)
        {
            CloseOrShowNext();
            return;
        }
        m_topNode.Active = false;
        orLb.Node.Active = false;
        m_updateBtn.Active = false;
        m_bottomNode.Active = true;
        foreach (var side in sides) side.Node.Active = side == chosen;
        chosen.Node.LocalPosition = default;
        chosen.Keep.Active = false;
        m_returnLb.Text = Text(isSpecial ? "COMMON_CLOSE_STR" : "ROBOT_RETURN_STR");
    }

    /// <summary>Closes the window after a tap, or after the back key, since the window has no close button.</summary>
    public override void onClickOutOfSelf()
    {
        if (canClose && CanCloseByTap) CloseOrShowNext();
    }

    void CloseOrShowNext()
    {
        if (isNextWaiting) ShowOffer();
        else PopWindowManager.Instance.hide(MyWndname, true);
    }
}
