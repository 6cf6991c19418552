namespace Client;

/// <summary>The base class for components that fit their node to the program's window, and refit it when the player resizes the window.</summary>
public abstract class ScreenFitter : WoxComponent
{
    protected override void onEnabled()
    {
        World.Ui.View.Changed += Fit;
        Fit();
    }

    protected override void onDisabled() => World.Ui.View.Changed -= Fit;

    protected abstract void Fit();
}
