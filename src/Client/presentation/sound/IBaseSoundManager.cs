namespace Client;

/// <summary>The part of the sound manager that widgets use.</summary>
public interface IBaseSoundManager
{
    void playUIEffectSound(string soundFile, bool isloop = false, Action? endcall = null);
}

public static partial class GameInterface
{
    public static IBaseSoundManager? p_soundmgr;
}
