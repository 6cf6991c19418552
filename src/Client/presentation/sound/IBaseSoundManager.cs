/*
 * Gives callers interface sounds through a static reference, null until assigned.
 */
namespace Client;

public interface IBaseSoundManager
{
    void playUIEffectSound(string soundFile, bool isloop = false, Action? endcall = null);
}

public static partial class GameInterface
{
    public static IBaseSoundManager? p_soundmgr;
}
