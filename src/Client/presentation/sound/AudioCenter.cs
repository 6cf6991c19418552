namespace Client;

/// <summary>Placeholders for playing sounds through the operating system. They do nothing unless scripts replace them.</summary>
public static class AudioCenter
{
    public static int playSound(int soundId, bool loop) => 0;
    [ForScripts] public static int loadSound(string soundName) => 0;
    public static void unloadSound(int soundId) { }
    public static void stopSound(int soundId) { }
}
