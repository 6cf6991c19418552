namespace Client;

/// <summary>Covers a change of scene with a still of the screen that tears away.</summary>
public abstract class LoadingBaseTransferWnd : WoxComponent
{
    public enum LoadingTransferType
    {
        LEVEL_TO_BATTLE = 1,
        BATTLE_TO_NEXTBATTLE = 2,
        VISIT_BUILDINGS = 3,
    }

    public enum LoadingTransferState
    {
        UNSTART = 0,
        MOVINGIN = 1,
        WAITING = 2,
        /// <summary>Moving out.</summary>
        MOVEINTOUT = 3,
    }
}
