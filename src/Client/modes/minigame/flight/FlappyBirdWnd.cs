/*
 * Runs the window from the start screen through the flight to the result, driven by taps and by
 * OnUpdate. ClickStart resets the round and leaves it in Start; the next tap sets m_gamestart,
 * which lets Fly move the bird, and spawns the first poles. A collision clears m_gamestart and
 * hands over to the timed ending, after which a tap leads back to the start screen. Spawning and
 * the ending share one step list, so each phase clears it before adding its own steps.
 */
namespace Client;

/// <summary>Flutter, a game on an arcade machine in town. A tap makes the bird rise, and gravity pulls the bird down.</summary>
public sealed partial class FlappyBirdWnd : BaseWnd
{
    public enum State { Start = 0, Flying = 1, Die = 2, Jump = 3, Down = 4, Hit = 5, End = 6 }

    /// <summary>
    /// The number of points per difficulty level. Grades 0 to 3 give level 0, grade 12 gives level
    /// 3, where poles also start to move up and down, and from grade 32 (level 8) the speed stops
    /// rising.
    /// </summary>
    const int GRADEFACE = 4;
    const float SpawnInterval = 2, oncetime = 0.1f, FloorWidth = 1334;

    /// <summary>
    /// Start and End have no entry. ShowFrame uses the first Flying sprite for a state that is
    /// missing here.
    /// </summary>
    static readonly Dictionary<State, string[]> m_flystring = new()
    {
        [State.Flying] = ["feixing1", "feixing2", "feixing3", "feixing4", "feixing5"],
        [State.Die] = ["daodi1", "daodi2", "daodi3"],
        [State.Jump] = ["shangsheng1", "shangsheng2", "shangsheng3"],
        [State.Down] = ["xiajiang1", "xiajiang2", "xiajiang3"],
        [State.Hit] = ["beiji1"],
    };

    [Node("GameNode")] Node m_GameInfoNode;
    [Node("GameNode/BarrierGrid")] Node BarrierGrid;
    [Node("GameNode/BarrierGrid/BarrierCell")] Node barrierCell;
    [Node("GameNode/BarrierGrid/ClickArea")] Node ClickArea;
    [Node("GameNode/BarrierGrid/PlayerGo")] UISprite PlayerGo;
    [Node("GameNode/BarrierGrid/PlayerGo/dieSp")] Node dieSp;
    [Node("GameNode/BarrierGrid/PlayerGo/hitSp")] UISprite hitSp;
    [Node("GameNode/BarrierGrid/HudNode/bg/Label")] UILabel gradeLb;
    [Node("GameNode/Floor")] Node Floor;
    [Node] Node GameStartNode;
    [Node("GameStartNode/StartBtn")] Node StartBtn;
    [Node("GameStartNode/CloseBtn")] Node CloseBtn;
    [Node] Node GameoverNode;
    [Node("GameoverNode/gameoverLb")] UILabel gameoverLb;
    [Node("GameoverNode/resultLb")] UILabel resultLb;
    [Node("signNode/nameLb")] UILabel nameLb;
    [Node("signNode/tipLb")] UILabel tipLb;

    readonly FlappyBirdManager flappyInstance = new();
    readonly StepList steps = new();
    CellPool<BarrierCell> m_birrerPools = null!;
    float proto_upvelocity, proto_downa;
    float myvelocity, mytime;
    int m_clicktimes, frame;
    /// <summary>
    /// True only from the first tap of a round until the collision. Flight, scoring and the
    /// collision handler depend on it.
    /// </summary>
    bool m_gamestart;
    Vector3 m_startpos;

    internal int m_grade { get; private set; }
    internal State m_state { get; private set; }

    protected override void init()
    {
        proto_upvelocity = MiniGameDefance.Value(MiniGameDefance.FLAPPY_PLAYER_UPSPEED);
        proto_downa = MiniGameDefance.Value(MiniGameDefance.FLAPPY_PLAYER_DOWNACCRATE);
        // The default value of m_state is Start, in which OnUpdate would already animate the bird.
        // End keeps it idle until ClickStart.
        ChangeState(State.End);
        barrierCell.Active = dieSp.Active = hitSp.Node.Active = false;
        m_birrerPools = new(barrierCell, BarrierGrid, SubscribeToBarrier);
        ShowStart();
        // Must be read before the first flight, because each new round puts the bird back here.
        m_startpos = PlayerGo.Node.LocalPosition;
        m_closeBtn = CloseBtn;
        m_hadbackfunc = true;
    }

    /// <summary>
    /// While the result is shown, the window has no close button. The back key then does the same as a tap: it returns to the start screen.
    /// </summary>
    protected override void onClickBackFunc()
    {
        if (GameoverNode.Active) ClickPlayer();
    }

    protected override void registEvent()
    {
        PlayerGo.Node.GetOrAdd<ColliderEvent>().colliderEvent = OnColliderPlay;
        ClickArea.OnClick(ClickPlayer);
        StartBtn.OnClick(ClickStart);
    }

    void ShowStart()
    {
        GameStartNode.Active = true;
        m_GameInfoNode.Active = false;
        GameoverNode.Active = false;
        tipLb.Node.Active = false;
    }

    void ClickStart()
    {
        GameStartNode.Active = false;
        m_GameInfoNode.Active = true;
        tipLb.Node.Active = true;
        GameStartFunc();
    }

    void GameStartFunc()
    {
        steps.Clear();
        m_grade = 0;
        myvelocity = 0;
        m_clicktimes = 0;
        dieSp.Active = hitSp.Node.Active = false;
        ShowGrade();
        ChangeState(State.Start);
        // Poles stopped by the last collision stay visible behind the result, and go back to the
        // pools only now.
        foreach (var barrier in BarrierGrid.GetAll<BarrierCell>()) DestroyBarrier(barrier);
        (PlayerGo.Node.LocalPosition, Floor.LocalPosition) = (m_startpos, Vector3.Zero);
        // The velocity is 0 again, so this sets the bird level.
        TiltPlayer();
    }

    void ShowGrade() => gradeLb.Text = Text("FLAYYPBIRDGOLD_STR", m_grade);

    void ClickPlayer()
    {
        // The first tap only starts the flight. It leaves m_clicktimes at 0, so it gives the bird
        // no upward speed.
        if (m_state == State.Start)
        {
            ChangeState(State.Flying);
            steps.Clear();
            (m_gamestart, tipLb.Node.Active) = (true, false);
            Spawn();
        }
        else if (m_gamestart) m_clicktimes = 1;
        // After the game, a tap closes the result. Taps are ignored until the final animation is over, so that the player does not close the result
        // by accident.
        else if (m_state == State.End && !steps.IsWaiting) ShowStart();
    }

    /// <summary>
    /// Schedules itself again, so poles keep coming every SpawnInterval seconds until the step list
    /// is cleared.
    /// </summary>
    void Spawn()
    {
        BuildBarrier(m_grade / GRADEFACE);
        steps.After(SpawnInterval, Spawn);
    }

    /// <summary>
    /// Building the data also sets the static FlappyMoveSpeed, so a higher level speeds up the
    /// ground at once, not just the new poles.
    /// </summary>
    void BuildBarrier(int difficulty) => m_birrerPools.Take().SetData(flappyInstance.BuildBarrier(difficulty));

    void SubscribeToBarrier(BarrierCell barrier)
    {
        barrier.RigistDesFunc(_ => DestroyBarrier(barrier));
        barrier.RegistGradeFunc(onGradeSuc);
    }

    /// <summary>
    /// The cell and its data go to separate pools. The data is read after the cell was returned, so
    /// returning a cell must leave its data in place.
    /// </summary>
    void DestroyBarrier(BarrierCell barrier)
    {
        m_birrerPools.Return(barrier);
        flappyInstance.DestoryBarrier((BarrierDate)barrier.GetData()!);
    }

    void onGradeSuc()
    {
        // Points reported after the collision do not count.
        if (!m_gamestart) return;
        m_grade++;
        ShowGrade();
    }

    protected override void OnUpdate()
    {
        // Steps run first, so a step that switches to Down lets the drop begin in the same frame.
        steps.Advance(World.Clock.Delta);
        if (m_gamestart) Fly(World.Clock.Delta);
        if (m_state == State.Down) Drop(World.Clock.Delta);
        if (m_state != State.End) ShowFrame(World.Clock.Delta);
    }

    void Fly(float passed)
    {
        // A tap replaces the velocity instead of adding to it, so the bird rises equally whether
        // it was falling fast or slowly.
        if (m_clicktimes > 0) (myvelocity, m_clicktimes) = (proto_upvelocity, 0);
        var position = PlayerGo.Node.LocalPosition;
        // Uses the velocity from the start of the frame plus half the acceleration times the time
        // squared. The velocity is updated only afterwards, which keeps the path independent of
        // the frame rate.
        PlayerGo.Node.LocalPosition = new Vector3(position.X, position.Y + myvelocity * passed + proto_downa * passed * passed / 2, 0);
        myvelocity += proto_downa * passed;
        // Switches only when the sign of the velocity changes. Calling ChangeState in each frame
        // would restart the animation every time.
        if (myvelocity >= 0 && m_state == State.Flying) ChangeState(State.Jump);
        else if (myvelocity < 0 && m_state == State.Jump) ChangeState(State.Flying);
        TiltPlayer();
        var x = Floor.LocalPosition.X - BarrierDate.FlappyMoveSpeed * passed;
        // Once the ground has moved more than its width of 1334 to the left, it jumps back to 0.
        Floor.LocalPosition = new Vector3(x < -FloorWidth ? 0 : x, 0, 0);
    }

    /// <summary>
    /// One degree per 20 units of velocity: 200 gives 10 degrees, 360 or more gives 18, and -600 or
    /// less gives -30.
    /// </summary>
    void TiltPlayer() => PlayerGo.Node.LocalAngles = new Vector3(0, 0, Math.Clamp(myvelocity / 20, -30, 18));

    void ChangeState(State state)
    {
        m_state = state;
        frame = 0;
        // A full interval counts as already over, so the next ShowFrame shows the new state's
        // first sprite without delay.
        mytime = oncetime;
    }

    void ShowFrame(float passed)
    {
        if (mytime < oncetime)
        {
            mytime += passed;
            return;
        }
        mytime = 0;
        var frames = m_flystring.GetValueOrDefault(m_state) ?? m_flystring[State.Flying][..1];
        // The counter grows without being reset here, and the remainder makes the sprites repeat:
        // with five sprites, frame 6 shows index 1.
        PlayerGo.SpriteName = frames[frame % frames.Length];
        frame++;
    }
}
