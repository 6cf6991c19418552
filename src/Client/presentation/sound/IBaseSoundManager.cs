namespace Client;

/// <summary>What widgets need of the sound manager.</summary>
public interface IBaseSoundManager
{
    void playUIEffectSound(string soundFile, bool isloop = false, Action? endcall = null);
}

public static partial class GameInterface
{
    public static IBaseSoundManager? p_soundmgr;
}
