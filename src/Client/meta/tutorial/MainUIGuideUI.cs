namespace Client;

/// <summary>The next thing to do, on the main screen. It hides until there are tasks.</summary>
public sealed class MainUIGuideUI : WoxComponent
{
    public void InitUI() => Node.Active = false;
}
