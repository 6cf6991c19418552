namespace Client;

/// <summary>A kind of short-lived feedback that floats above all windows.</summary>
public interface IBaseFlyer
{
    /// <summary>Removes the visible feedback when the scene changes.</summary>
    void clearOnChangeScene();

    /// <summary>Shows the feedback that was held back during a change of scene, once the new scene has loaded.</summary>
    void addOnChangeSceneFin();

    void start();

    /// <summary>Called in every frame with the game's time and the length of the frame, both in milliseconds.</summary>
    void update(int time, int interval);

    void destoryAll();

    /// <summary>Releases the templates at the end of the session.</summary>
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
