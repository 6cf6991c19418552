namespace Client;

/// <summary>One kind of short-lived feedback that floats over every screen.</summary>
public interface IBaseFlyer
{
    /// <summary>The scene goes: what is showing goes with it.</summary>
    void clearOnChangeScene();

    /// <summary>The next scene stands: what was held back may be shown.</summary>
    void addOnChangeSceneFin();

    void start();

    /// <summary>Every frame, with the time of the game and the length of the frame in milliseconds.</summary>
    void update(int time, int interval);

    void destoryAll();

    /// <summary>The session ends: templates go back.</summary>
    void Release() { }
}
