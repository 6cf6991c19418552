namespace Client;

/// <summary>One kind of words or icons that float over every screen. <see cref="FlyWordManager"/> drives them all.</summary>
public interface IBaseFlyer
{
    /// <summary>The scene is being torn down: what is shown goes.</summary>
    void clearOnChangeScene();

    /// <summary>A change of scene has ended: what was held back appears.</summary>
    void addOnChangeSceneFin();

    void start();

    /// <param name="time">The scheduler's time in ms.</param>
    /// <param name="interval">What the frame took, in ms.</param>
    void update(int time, int interval);

    void destoryAll();
}
