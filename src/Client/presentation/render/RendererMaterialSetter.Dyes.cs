namespace Client;

// The colours that players choose for their heroes' clothes.
public sealed partial class RendererMaterialSetter
{
    const string OwnColor = "_AvatarColorOri";

    /// <param name="index">The part of the clothes, from 1.</param>
    /// <param name="hsvcolor">Hue, saturation and value; a hue of -1 takes the dye away.</param>
    public void SetCurMatDyeing(int index, Ternary<int> hsvcolor)
    {
    }

    /// <summary>The colour of a part without any dye.</summary>
    public Color GetAvatarOriColor(int index)
    {
        foreach (var part in Current)
        {
            if (part.material.Has(OwnColor + 1)) return Color.From(part.material.GetVector(OwnColor + index));
        }
        return Color.White;
    }
}
