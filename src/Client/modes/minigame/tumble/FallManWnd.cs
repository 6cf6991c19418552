namespace Client;

/// <summary>
/// Tumble, a game on an arcade machine in town. The player drops from board to board, and must stay away from the spikes at the top.
/// </summary>
public sealed partial class FallManWnd : BaseWnd
{
    public const float UPDATE_INTER_TIME = 0.033f, BOARD_TURN_JUMP_SPEED = 6, PLAYER_DROP_GRAVIT = -9.8f, PLAYER_STAND_DIS_Y = -6, DROP_START_SPEED = -1,
        DROP_FROM_TOP_DIS = -40, DIS_RATE_M_TO_UI = 36;
    public const int LIFE_TOTAL_NUM = 3;

    const int HeartWidth = 40;

    [Node("center")] Node course;
    [Node("center/player")] Node playerPlace;
    [Node("top/topfloor/jiansp")] BoxCollider spikes;
    [Node("bottom/bottomtrigger")] BoxCollider bottomtrigger;
    [Node("bottom/bottomfinish")] Node bottomfinish;
    [Node("lefttop/lifenode/lifestrLb")] UILabel lifestrLb;
    [Node("lefttop/lifenode/lifepos")] Node lifepos;
    [Node("lefttop/lifenode/lifepos/lifesp")] Node lifesp;
    [Node("righttop/floor/floorstrLb")] UILabel floorstrLb;
    [Node("righttop/floor/floorLb")] UILabel floorLb;
    [Node("leftcollider")] Node leftcollider;
    [Node("rightcollider")] Node rightcollider;
    [Node("gameover")] Node gameover;
    [Node("gameover/blacksp")] Node blacksp;
    [Node("gameover/gameoverLb")] UILabel gameoverLb;
    [Node("gameover/resultLb")] UILabel resultLb;
    [Node("signNode/nameLb")] UILabel nameLb;
    [Node("signNode/tipLb")] UILabel tipLb;

    readonly List<Node> m_lifeGos = [];
    int m_curfloor = 1;
    bool m_isgamestart, m_ispressedleft, m_ispressedright;

    internal FallManPlayer m_player = null!;

    protected override void init()
    {
        lifesp.Active = false;
        m_player = playerPlace.Add<FallManPlayer>();
        SetEdges();
        m_player.InitMnager(this);
        m_hadbackfunc = true;
    }

    protected override void onClickBackFunc()
    {
        if (gameover.Active) Hide();
    }

    /// <summary>Does not call the base method, because that would bind the close buttons. The window may only close when the game ends.</summary>
    protected override void registEvent()
    {
        leftcollider.OnPress((_, pressed) => Press(ref m_ispressedleft, pressed));
        rightcollider.OnPress((_, pressed) => Press(ref m_ispressedright, pressed));
        blacksp.OnClick(Hide);
    }

    void Press(ref bool side, bool pressed)
    {
        side = pressed;
        if (!pressed) m_player.StopMove();
    }

    protected override void initWnd()
    {
        // If the window is opened again during a game, the running game continues.
        if (m_lifeGos.Count == 0) StartGame();
    }

    void StartGame()
    {
        m_isgamestart = true;
        SetDifficulty(1);
        gameover.Active = false;
        InitBoardsAndPlayer();
        InitLife();
        ShowFloor();
    }

    public void StopGame()
    {
        m_isgamestart = false;
        gameover.Active = true;
        tipLb.Node.Active = false;
        resultLb.Text = Text("FALL_MAN_RESULT_STR", m_curfloor);
    }

    protected override void OnUpdate()
    {
        if (!m_isgamestart) return;
        course.LocalPosition += m_movespeed;
        CheakAndRecycleBoard();
        if (m_ispressedleft) m_player.ProcMove(FallManPlayer.Direction.LEFT);
        else if (m_ispressedright) m_player.ProcMove(FallManPlayer.Direction.RIGHT);
        m_player.OnGameUpdate();
    }

    void InitLife()
    {
        for (var i = 0; i < LIFE_TOTAL_NUM; i++)
        {
            var heart = lifesp.Clone(lifepos);
            heart.Active = true;
            heart.LocalPosition = new Vector3(i * HeartWidth, 0, 0);
            m_lifeGos.Add(heart);
        }
    }

    public void UpdateCurLife()
    {
        foreach (var (i, heart) in m_lifeGos.Index()) heart.Active = i < m_player.GetLeftLife();
    }

    void AddFloorNum()
    {
        m_curfloor++;
        tipLb.Node.Active = false;
        ShowFloor();
    }

    void ShowFloor() => floorLb.Text = m_curfloor.ToString(CultureInfo.InvariantCulture);

    // Called by the player's character, and by the boards on which the character lands.

    public void DoChangePlayerLife(int n) => m_player.ChangeLife(n);
    public void DoChangePlayerJump() => m_player.ProcJumpDrop();
    public void DoChangePlayerPos(Vector3 delta) => m_player.ChangePos(delta);

    public bool GetPlayIsTriggerWithBottom() => MathToolsUtil.IsCollsionWithBoxColliderUIXY(m_player.GetBoxCollider(), bottomtrigger);
    public bool GetPlayIsTriggerWithTopDamage() => MathToolsUtil.IsCollsionWithBoxColliderUIXY(m_player.GetBoxCollider(), spikes);
    public FallManBaseBoard? GetTriggerBoard() => m_boards.Find(board => board.GetIsShow() && m_player.GetIsTriggerWithBoard(board));
    public bool GetPlayIsFinishWithBottom() => m_player.Node.Position.Y < bottomfinish.Position.Y;
}
