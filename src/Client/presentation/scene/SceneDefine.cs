namespace Client;

public static class SceneDefine
{
    public const string LOGIN_PATH = "Scenes/LoginScene";
    public const string NORMAL_SCENE_PATH = "Scenes/NormalScene";
    public const string COLLISION_COLLIDER = "Collision";
    public const string MAINLIGHT = "MainLight";

    public const int SCENE_ID_LOGIN = 10000;
    public const int SCENE_ID_CREATEROLE = 10001;
    public const int SCENE_ID_MAINCITY = 10002;
    public const int SCENE_ID_GUILDTERRITORY = 10003;
    /// <summary>The scene of the prologue's battle.</summary>
    public const int SCENE_ID_FIRST_NIGHT = 20007;

    public enum SceneMapType
    {
        /// <summary>The type during the login, and before the first scene.</summary>
        NULL = -1,
        BATTLE = 0,
        WORLD = 1,
        GUILDTERRITORY = 2,
    }
}
