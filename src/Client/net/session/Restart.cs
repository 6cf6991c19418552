namespace Client;

/// <summary>Ends the session's traffic and asks for a new session. The game entry's own restart takes precedence.</summary>
static class Restart
{
    public static void restartGame(this GameStart game, bool beKickout)
    {
        NetWorkManager.Instance.clear();
        Global.gameState = GameState.RESTART;
    }
}
