namespace Client;

/// <summary>A type of short feedback that floats above all windows, such as notices or flying icons.</summary>
public interface IBaseFlyer
{
    void clearOnChangeScene();

    /// <summary>Called when a new scene has loaded. Shows the messages that were held back during the change of scene.</summary>
    void addOnChangeSceneFin();

    void start();

    /// <summary>Called in every frame.</summary>
    /// <param name="time">The game's time in milliseconds.</param>
    /// <param name="interval">The length of the frame in milliseconds.</param>
    void update(int time, int interval);

    void destoryAll();

    void Release();
}

public abstract class BaseFlyer : IBaseFlyer
{
    public virtual void clearOnChangeScene() => destoryAll();
    public virtual void addOnChangeSceneFin() { }
    public virtual void start() { }
    public virtual void update(int time, int interval) { }
    public abstract void destoryAll();
    public virtual void Release() { }
}
