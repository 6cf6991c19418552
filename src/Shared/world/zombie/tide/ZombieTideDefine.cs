namespace Shared;

public static class ZombieTideDefine
{
    public enum ZombieStage { YELLOW = 1, RED = 2, CLEAN = 3 }

    public enum ResistType { NORMAL = 1, PERFECT = 2 }
}
