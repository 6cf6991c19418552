namespace Client;

/// <summary>Scenes that play by themselves.</summary>
public sealed class CutSceneManager : BaseManager<CutSceneManager>
{
    public void stopCutScene() { }
}
