namespace Client;

// Applies the colours that players choose for their heroes' clothes.
public sealed partial class RendererMaterialSetter
{
    const string OwnColor = "_AvatarColorOri";
    const int NotChosen = -1;

    static readonly Vector4[] undyed = [Vector4.UnitX, Vector4.UnitY, Vector4.UnitZ];

    /// <param name="index">The part of the clothes, starting at 1.</param>
    /// <param name="hsvcolor">Hue, saturation and value. A hue of -1 removes the dye.</param>
    public void SetCurMatDyeing(int index, Ternary<int> hsvcolor)
    {
        var mix = hsvcolor.first == NotChosen ? undyed : ColorUtils.cal_mix_channel_params(GetAvatarOriColor(index), ColorUtils.hsvInt2rgbC(hsvcolor));
        SetCurMatValue(
        [
            MaterRenderJob.makeArgVector4($"_ParamsR{index}", mix[0]),
            MaterRenderJob.makeArgVector4($"_ParamsG{index}", mix[1]),
            MaterRenderJob.makeArgVector4($"_ParamsB{index}", mix[2]),
        ]);
        model.Dye(index, hsvcolor.first == NotChosen ? null : mix);
    }

    /// <summary>Returns the original colour of a part.</summary>
    public Color GetAvatarOriColor(int index)
    {
        foreach (var part in Current)
        {
            if (part.material.Has(OwnColor + 1)) return Color.From(part.material.GetVector(OwnColor + index));
        }
        return Color.White;
    }
}
