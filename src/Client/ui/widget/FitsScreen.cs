namespace Client;

/// <summary>Fits its node to the window, and does so again whenever the window changes its size.</summary>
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
