using System.Numerics;

namespace Client;

/// <summary>Stands as far above the lower edge of a taller window as it does in the usual one.</summary>
public sealed class AtFoot : FitsScreen
{
    Vector3 place;

    protected override void onCreated() => place = Node.LocalPosition;

    protected override void Fit() => Node.LocalPosition = place - new Vector3(0, MathF.Max(0, World.Ui.View.Height - UIScreen.SCREEN_MANUAL_HEIGHT) / 2, 0);
}
