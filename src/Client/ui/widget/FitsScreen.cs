namespace Client;

/// <summary>
/// The base class for components that adapt their node to the size of the program's window, also when the player changes this size.
/// </summary>
public abstract class FitsScreen : WoxComponent
{
    protected override void onEnabled()
    {
        World.Ui.View.Changed += Fit;
        Fit();
    }

    protected override void onDisabled() => World.Ui.View.Changed -= Fit;

    protected abstract void Fit();
}
