/*
 * Moves and animates the player's character and keeps its lives. Once per game update,
 * OnGameUpdate checks for collisions, applies the fall or jump, adds the sideways move and
 * advances the pictures. m_statu decides which of these steps apply: a standing character does not
 * fall, a jumping one ignores boards, and a dead one falls through everything. InitMnager has to
 * be called first, because edges, speeds and collisions come from the window.
 */
using static Client.FallManWnd;

namespace Client;

/// <summary>The player's character in the game Tumble.</summary>
[Template("MiniGame/FallManWnd", "center/player")]
public sealed partial class FallManPlayer : WoxComponent
{
    const int m_playinghurttotaltimes = 5;
    const float m_playinghurtchangetime = 0.1f;

    static readonly Color red = Color.Parse("FF0000");

    bool m_isplayinghurt;
    int m_playinghurtindex;
    float m_playinghurttime;

    public enum Direction { LEFT = 1, RIGHT = 2 }

    /// <summary>The state of the player's character: on a board, falling, rising from a springboard, or dead.</summary>
    public enum Statu { STAND = 1, DROP = 2, JUMP = 3, DEAD = 4 }

    public enum PlayerAction { STAND = 1, MOVE = 2, JUMP = 3, DEAD = 4 }

    static readonly string[] MOVE_ACTION_SP = ["yidong1", "yidong2", "yidong3", "yidong4"], IDLE_ACTION = ["daiji"], JUMP_ACTION = ["fukong"], DEAD_ACTION = ["shouji"];

    const int FramesPerImage = 3;

    [Node("playersp")] UISprite m_player;
    [Node("playersp")] BoxCollider m_collider;

    FallManWnd? m_manager;
    float m_startSpeedY, m_startSpeedYTime;
    bool m_ismoving;
    Vector3 m_moveSpeed;
    int m_lifenum = LIFE_TOTAL_NUM;
    PlayerAction m_action;
    int m_actionIndex;

    internal Statu m_statu { get; private set; }
    internal Vector3 m_lastPos { get; private set; }

    public void InitMnager(FallManWnd manager) => m_manager = manager;
    public int GetLeftLife() => m_lifenum;
    public BoxCollider GetBoxCollider() => m_collider;

    public void InitFirst(Vector3 position)
    {
        SetPosition(position, true);
        ProcDrop();
        m_ismoving = false;
    }

    /// <param name="initpos">Whether to place the player directly at the position. If false, the player moves to the position, and can hit boards on the way.</param>
    public void SetPosition(Vector3 position, bool initpos)
    {
        position = m_manager!.CheckAndReturnPos(position);
        // Read before the node moves. GetIsTriggerWithBoard checks the stretch between this height
        // and the new one; equal positions leave that stretch with no height.
        m_lastPos = initpos ? position : Node.LocalPosition;
        Node.LocalPosition = position;
    }

    public void ChangePos(Vector3 delta) => SetPosition(Node.LocalPosition + delta, false);

    public void ProcDrop() => Fly(Statu.DROP, DROP_START_SPEED);
    public void ProcJumpDrop() => Fly(Statu.JUMP, BOARD_TURN_JUMP_SPEED);

    void Fly(Statu statu, float speed)
    {
        m_statu = statu;
        m_startSpeedY = speed;
        m_startSpeedYTime = 0;
        SetAction(PlayerAction.JUMP);
    }

    public void ProcDropFormTriggerTopDamage()
    {
        SetPosition(Node.LocalPosition + new Vector3(0, DROP_FROM_TOP_DIS, 0), true);
        ProcDrop();
        // Comes after ProcDrop, which would otherwise replace DEAD with DROP if this takes the
        // last life.
        ChangeLife(1);
    }

    public void ProcMove(Direction direction)
    {
        var isLeft = direction == Direction.LEFT;
        m_ismoving = true;
        m_moveSpeed = new Vector3(isLeft ? -m_manager!.GetHeroMoveSpeed() : m_manager!.GetHeroMoveSpeed(), 0, 0);
        SetFacing(isLeft);
        if (m_statu == Statu.STAND) SetAction(PlayerAction.MOVE);
    }

    public void StopMove()
    {
        m_ismoving = false;
        SetFacing(false);
        if (m_statu == Statu.STAND) SetAction(PlayerAction.STAND);
    }

    void SetFacing(bool isLeft) => m_player.Node.LocalScale = new Vector3(isLeft ? -1 : 1, 1, 1);

    public void ChangeLife(int n)
    {
        m_lifenum = Math.Max(0, m_lifenum - n);
        m_manager!.UpdateCurLife();
        if (m_lifenum > 0) PlayHurt();
        else if (m_statu != Statu.DEAD) ProcDead();
    }

    public void ProcDead()
    {
        m_statu = Statu.DEAD;
        SetAction(PlayerAction.DEAD);
    }

    public void OnGameUpdate()
    {
        if (CheckCollisions()) MoveVertically();
        if (m_ismoving && m_statu != Statu.DEAD) ChangePos(m_moveSpeed);
        // The game does not stop at death, but once GetPlayIsFinishWithBottom is true, so the
        // character can fall first.
        if (m_statu == Statu.DEAD && m_manager!.GetPlayIsFinishWithBottom()) m_manager.StopGame();
        UpdateAction();
    }

    /// <returns>True if the player is not standing on a board.</returns>
    bool CheckCollisions()
    {
        if (m_statu == Statu.DEAD) return true;
        // Takes all remaining lives at once. A jumping player is still checked against the bottom
        // and top, but passes boards on the way up.
        if (m_manager!.GetPlayIsTriggerWithBottom()) ChangeLife(m_lifenum);
        else if (m_manager.GetPlayIsTriggerWithTopDamage()) ProcDropFormTriggerTopDamage();
        else if (m_statu != Statu.JUMP) UpdateOnBoard(m_manager.GetTriggerBoard());
        return m_statu != Statu.STAND;
    }

    void UpdateOnBoard(FallManBaseBoard? board)
    {
        if (board is null)
        {
            if (m_statu == Statu.STAND) ProcDrop();
        }
        else if (m_statu == Statu.STAND) board.OnTriggerStayPlayer();
        else Land(board);
    }

    void Land(FallManBaseBoard board)
    {
        m_statu = Statu.STAND;
        m_startSpeedY = m_startSpeedYTime = 0;
        SetAction(PlayerAction.STAND);
        SetPosition(Node.LocalPosition with { Y = Node.Parent!.ToLocal(board.Node.Position).Y + PLAYER_STAND_DIS_Y }, true);
        // Comes last, so that a state set by the board's effect, such as JUMP or DEAD, is not
        // overwritten with STAND. CheckCollisions reads the state after that, so a launch starts
        // in the same update.
        board.OnTriggerEngerPlayer();
    }

    void MoveVertically()
    {
        var (before, after) = (m_startSpeedYTime, m_startSpeedYTime + UPDATE_INTER_TIME);
        m_startSpeedYTime = after;
        // Speed times step, plus the gravity term as a difference of squares, gives the exact
        // change in height for this step. With speed 0, gravity -10 and steps of 0.1, the first
        // two steps give -0.05 and -0.15, before scaling by DIS_RATE_M_TO_UI.
        var rise = (m_startSpeedY * UPDATE_INTER_TIME + (after * after - before * before) * PLAYER_DROP_GRAVIT / 2) * DIS_RATE_M_TO_UI;
        // From the highest point on, the state is DROP, which lets boards catch the player again.
        if (m_statu == Statu.JUMP && rise <= 0) m_statu = Statu.DROP;
        ChangePos(new Vector3(0, rise, 0));
    }

    /// <summary>Whether the player is on the board, or has passed through it during the last move.</summary>
    public bool GetIsTriggerWithBoard(FallManBaseBoard board)
    {
        var box = board.GetBoxCollider();
        var (own, ground) = (MathToolsUtil.Corner(m_collider), MathToolsUtil.Corner(box));
        var (now, last) = (HeightOf(Node.LocalPosition), HeightOf(m_lastPos));
        // Uses a strip from the current height up to the previous one instead of the collider's
        // own height: falling from 100 to 70 tests a strip 30 high, so a thin board in between is
        // not skipped.
        return MathToolsUtil.IsCollsionWithRect(own.X, now, m_collider.Size.X, last - now, ground.X, ground.Y, box.Size.X, box.Size.Y);
    }

    float HeightOf(Vector3 position) => UIManager.Instance.wndLayer!.ToLocal(Node.Parent!.ToWorld(position)).Y;

    public void SetAction(PlayerAction action)
    {
        // Keeps a repeated call from restarting the animation. The first call gets through, as
        // m_action starts at 0, which is no PlayerAction.
        if (action == m_action) return;
        (m_action, m_actionIndex) = (action, 0);
        UpdateAction();
    }

    public void UpdateAction()
    {
        var pictures = m_action switch { PlayerAction.STAND => IDLE_ACTION, PlayerAction.MOVE => MOVE_ACTION_SP, PlayerAction.JUMP => JUMP_ACTION, _ => DEAD_ACTION };
        // Shows each picture for three calls: indices 0 to 2 give the first, 3 to 5 the second,
        // and with four pictures, 12 starts over.
        m_player.SpriteName = pictures[m_actionIndex++ / FramesPerImage % pictures.Length];
        UpdateHurt();
    }

    // The red flashes after the player is hurt

    public void PlayHurt()
    {
        SoundManager.Instance.playUIEffectSound("UI_game_beji.mp3");
        // A new hit during the flashes starts the count again.
        m_isplayinghurt = true;
        m_playinghurtindex = 0;
        m_playinghurttime = 0;
    }

    void UpdateHurt()
    {
        if (!m_isplayinghurt) return;
        m_playinghurttime += World.Clock.Delta;
        if (m_playinghurttime <= m_playinghurtchangetime) return;
        m_playinghurttime = 0;
        m_playinghurtindex++;
        m_isplayinghurt = m_playinghurtindex <= m_playinghurttotaltimes;
        m_player.Color = m_isplayinghurt && m_playinghurtindex % 2 == 1 ? red : Color.White;
    }
}
