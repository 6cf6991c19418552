namespace Shared;

/// <summary>The small games that a team can find in exploration levels.</summary>
public enum MINIGFAMETYPE { OPENBOX = 1, STONEFALL = 2, UNIONMAP = 3 }

/// <summary>The keys of the rows in minigame_proto that contain the settings of the small games.</summary>
public static class MiniGameDefance
{
    /// <summary>The key of the row in minigame_proto that defines how many seconds the player loses for each miss in the lock-picking game.</summary>
    public const string OPEMBOX_ONCETIME = "11";

    public const string STONE_MAXSTONECOUNT = "21";
    public const string STONE_MOVESPEED = "22";
    public const string STONE_FALLSPEED = "23";
    public const string STONE_MAXHP = "24";
    /// <summary>The key of the row in minigame_proto that defines the time between two falling stones, in hundredths of a second.</summary>
    public const string STONE_ADDTIME = "26";
    /// <summary>Row key: how far the player and the falling stones can be from the middle of the screen.</summary>
    public const string STONE_RANGE = "28";

    public const string FLAPPY_PLAYER_UPSPEED = "31";
    /// <summary>Row key: the bird's downward acceleration in the game Flutter. The value is negative.</summary>
    public const string FLAPPY_PLAYER_DOWNACCRATE = "32";
    public const string FLAPPY_BARRIER_XSPEED = "33";
    public const string FLAPPY_BARRIER_XACC = "34";
    public const string FLAPPY_BARRIER_YSPEED = "35";

    // Row keys for the game Tumble. Speeds are in units per frame, and the time is in milliseconds.
    public const string FALLMAN_HERO_MOVE_SPEED = "36";
    public const string FALLMAN_BOARD_TURN_SPEED = "37";
    public const string FALLMAN_BORAD_DISAPPERA_TIME = "38";
    public const string FALLMAN_MAX_DIFFICULTY = "39";
    public const string FALLMAN_ADD_DIFFICULTY_BOARD = "40";
    public const string FALLMAN_GAME_START_SPEED = "41";
    public const string FALLMAN_GAME_ADD_SPEED = "42";

    internal static int Value(string row) => minigame_proto.Instance.Find(row)!.value;
    internal static minigametype_protoItem Row(MINIGFAMETYPE type) => minigametype_proto.Instance.FindById((int)type)!;
}
