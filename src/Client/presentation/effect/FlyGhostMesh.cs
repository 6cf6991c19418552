namespace Client;

/// <summary>The images that fast figures leave behind.</summary>
public sealed class FlyGhostMesh : IBaseFlyer
{
    public void clearOnChangeScene() => destoryAll();
    public void addOnChangeSceneFin() { }
    public void start() { }
    public void update(int time, int interval) { }
    public void destoryAll() { }
}
