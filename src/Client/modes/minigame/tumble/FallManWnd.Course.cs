/*
 * Builds and recycles the column of boards and raises the speed as the game goes on. Types are
 * drawn from m_randomboardtype, which is refilled in shuffled blocks of six; CreateBoardByType
 * then reuses a board of that type or clones its template. New boards go to the end of m_boards,
 * below the others, so the first entry is the highest. When CheakAndRecycleBoard finds that entry
 * above the screen, it is replaced by a new board at the bottom, and the counters for floors and
 * difficulty advance.
 */
using static Shared.MiniGameDefance;

namespace Client;

// The endless column of boards in the game Tumble. The boards move up.
public sealed partial class FallManWnd
{
    public enum BOARD_TYPE { NORMAL = 1, CAN_DIS = 2, CAN_TURE = 3, CAN_HURT = 4, CAN_JUMP = 5 }

    const int BOARD_INTER_HEIGHT = 120, GAME_EDGE_X = 60, BOARD_CREATE_EDGE_X = 200, BOARD_START_POSY = 0, INIT_BOARD_NUM = 10, BOARD_NUM_TO_FLOOR = 6, MAX_TYPE_NUM = 5;

    [Node("FallManBoard{1..5}")] Node[] templates;

    readonly int m_hero_move_speed = Value(FALLMAN_HERO_MOVE_SPEED), m_board_turn_speed = Value(FALLMAN_BOARD_TURN_SPEED);
    /// <summary>
    /// The table holds thousandths: 1500 gives 1.5 seconds, which FallManCanDisBoard compares with
    /// its counter.
    /// </summary>
    readonly float m_board_dis_time = Value(FALLMAN_BORAD_DISAPPERA_TIME) / 1000f;
    readonly int m_maxdifficulty = Value(FALLMAN_MAX_DIFFICULTY), m_adddifficulty_board_num = Value(FALLMAN_ADD_DIFFICULTY_BOARD);
    readonly int m_gamestart_speed = Value(FALLMAN_GAME_START_SPEED), m_difficulty_add_speed = Value(FALLMAN_GAME_ADD_SPEED);

    readonly Queue<int> m_randomboardtype = [];
    readonly List<FallManBaseBoard> m_recycleboards = [];
    Vector3 m_movespeed;
    int m_curdifficulty, m_arrivetoboard, m_arrivetoboard_difficulty, m_createboardindex;
    int m_minX, m_maxX, m_boardminX, m_boardmaxX;

    internal List<FallManBaseBoard> m_boards { get; } = [];
    internal float Speed => m_movespeed.Y;

    public int GetHeroMoveSpeed() => m_hero_move_speed;
    public int GetBoardTurnSpeed() => m_board_turn_speed;
    public float GetBoardDisTime() => m_board_dis_time;

    /// <summary>
    /// Sets how far to the left and right the player can move, and where new boards can appear. Both stay within the game machine's screen.
    /// </summary>
    void SetEdges()
    {
        const int half = (int)UIScreen.SCREEN_MANUAL_WIDTH / 2;
        var middle = course.LocalPosition.X;
        (m_minX, m_maxX) = ((int)(-half - middle + GAME_EDGE_X), (int)(middle + half - GAME_EDGE_X));
        (m_boardminX, m_boardmaxX) = (m_minX + BOARD_CREATE_EDGE_X, m_maxX - BOARD_CREATE_EDGE_X);
    }

    public Vector3 CheckAndReturnPos(Vector3 position) => position with { X = Math.Clamp(position.X, m_minX, m_maxX) };

    void SetDifficulty(int difficulty)
    {
        m_curdifficulty = difficulty;
        // Difficulty 1 is the plain start speed. With a start of 100 and 20 more per level,
        // difficulty 3 gives 140.
        m_movespeed = new Vector3(0, m_gamestart_speed + m_difficulty_add_speed * (difficulty - 1), 0);
    }

    void AddDifficulty()
    {
        if (m_curdifficulty < m_maxdifficulty) SetDifficulty(m_curdifficulty + 1);
    }

    void InitBoardsAndPlayer()
    {
        // The first boards are all normal, so that the player can learn to move.
        for (var i = 0; i < BOARD_NUM_TO_FLOOR; i++) m_randomboardtype.Enqueue((int)BOARD_TYPE.NORMAL);
        // Ten boards use up the six normal ones and four from the first mixed block, which leaves
        // two types in the queue.
        for (var i = 0; i < INIT_BOARD_NUM; i++) CreateAndPosBoard();
        m_player.InitFirst(m_boards[0].Node.LocalPosition + new Vector3(0, 10, 0));
    }

    /// <summary>Returns the types of the next six boards: two normal ones, and four random ones.</summary>
    static int[] NextBlock() => [1, 1, .. Enumerable.Range(0, BOARD_NUM_TO_FLOOR - 2).Select(static _ => GameUtils.getRandom(MAX_TYPE_NUM - 1) + 1)];

    void CreateAndPosBoard()
    {
        var board = CreateBoardRandom();
        // Recycling does not reset the index, so each new board lies 120 below the one before:
        // index 9 is at -1080.
        board.Node.LocalPosition = new Vector3(GameUtils.getRandom(m_boardminX, m_boardmaxX), BOARD_START_POSY - BOARD_INTER_HEIGHT * m_createboardindex, 0);
        m_boards.Add(board);
        m_createboardindex++;
    }

    FallManBaseBoard CreateBoardRandom()
    {
        if (m_randomboardtype.Count == 0)
        {
            var block = NextBlock();
            // Shuffles the block. The values serve as indices, so they have to lie between 0 and
            // 5.
            foreach (var index in GameUtils.getRandomList(BOARD_NUM_TO_FLOOR)) m_randomboardtype.Enqueue(block[index]);
        }
        return CreateBoardByType(m_randomboardtype.Dequeue());
    }

    internal FallManBaseBoard CreateBoardByType(int type)
    {
        // A recycled board keeps its component, so it can only be used again for the same type.
        var board = m_recycleboards.Find(board => board.GetBoardType() == type);
        if (board is not null) m_recycleboards.Remove(board);
        else board = MakeBoard((BOARD_TYPE)type, templates[type - 1].Clone(course));
        board.Node.Active = true;
        // Must precede SetData, which calls Init: FallManCanTurnBoard reads its speed from the
        // manager there.
        board.SetManger(this);
        board.SetData(type);
        return board;
    }

    static FallManBaseBoard MakeBoard(BOARD_TYPE type, Node node) => type switch
    {
        BOARD_TYPE.NORMAL => node.Add<FallManNormalBoard>(),
        BOARD_TYPE.CAN_DIS => node.Add<FallManCanDisBoard>(),
        BOARD_TYPE.CAN_TURE => node.Add<FallManCanTurnBoard>(),
        BOARD_TYPE.CAN_HURT => node.Add<FallManCanHurtBoard>(),
        _ => node.Add<FallManCanJumpBoard>(),
    };

    void CheakAndRecycleBoard()
    {
        if (m_boards.Count > 0 && Node.ToLocal(m_boards[0].Node.Position).Y > UIScreen.SCREEN_MANUAL_HEIGHT / 2) RemoveAndCreateBoardWhenArriveTop();
    }

    void RemoveAndCreateBoardWhenArriveTop()
    {
        // Every sixth board that leaves counts as a floor. The difficulty has its own counter,
        // with a number of boards from the table.
        if (++m_arrivetoboard >= BOARD_NUM_TO_FLOOR)
        {
            m_arrivetoboard = 0;
            AddFloorNum();
        }
        if (++m_arrivetoboard_difficulty >= m_adddifficulty_board_num)
        {
            m_arrivetoboard_difficulty = 0;
            AddDifficulty();
        }
        // Removing comes first, so that this board is already free for reuse if the next type is
        // the same.
        RemoveBoard(m_boards[0]);
        CreateAndPosBoard();
    }

    void RemoveBoard(FallManBaseBoard board)
    {
        board.Node.Active = false;
        m_boards.Remove(board);
        m_recycleboards.Add(board);
    }
}
