namespace Client;

/// <summary>Opens a scene after the current frame has ended, not in the middle of it.</summary>
sealed class SceneRequest(string name, bool isAdded)
{
    readonly long frame = World.Current.Clock.Frame;
    bool isShown;

    public float Progress => isShown ? 1 : 0;

    public bool IsDone
    {
        get
        {
            // Waits for the next frame, since the current one still belongs to the old scene.
            if (!isShown && World.Current.Clock.Frame > frame) Show();
            return isShown;
        }
    }

    void Show()
    {
        isShown = true;
        if (!isAdded) World.Current.ClearScene();
        SceneFiles.Open("Scenes/" + name);
    }
}
