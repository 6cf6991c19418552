namespace Client;

/// <summary>Calculates the colours that players choose for heroes' clothes, and how to change a texture so that it has these colours.</summary>
public static class ColorUtils
{
    const float HsvScale = 10_000f;
    const int NotChosen = -1;
    /// <summary>Each channel of the new colour is a weighted sum of the old red, green and blue. This is the maximum weight.</summary>
    const int MaxWeight = 2;

    /// <summary>
    /// Returns the colour that the player has chosen, or the undyed colour if there is none. Hue, saturation and value are in units of 1/10,000.
    /// </summary>
    public static Color hsvInt2rgbC(Ternary<int> hsv, Color undyed) => hsv.first == NotChosen ? undyed : hsvInt2rgbC(hsv);

    public static Color hsvInt2rgbC(Ternary<int> hsv) => hsv2rgbC(new Vector3(hsv.first, hsv.second, hsv.third) / HsvScale);

    /// <summary>Converts a colour from HSV to RGB. All components are from 0 to 1, and a hue of 1 is a full turn.</summary>
    public static Color hsv2rgbC(Vector3 hsv)
    {
        return Color.From(new Vector4(Channel(5), Channel(3), Channel(1), 1));

        float Channel(float start)
        {
            var sector = (start + hsv.X * 6) % 6;
            return hsv.Z * (1 - hsv.Y * Math.Clamp(MathF.Min(sector, 4 - sector), 0, 1));
        }
    }

    /// <summary>
    /// Calculates how to mix the red, green and blue channels of one colour to get another colour. Returns a vector for each channel of the new
    /// colour. It contains the weights of the three old channels and a constant that is added.
    /// </summary>
    public static Vector4[] cal_mix_channel_params(Color source, Color target)
    {
        int[] bytes = [source.R, source.G, source.B];
        int[] sorted = [.. bytes.Order()];
        return
        [
            cal_mix_channel_param(bytes, sorted, target.R, 0),
            cal_mix_channel_param(bytes, sorted, target.G, 1),
            cal_mix_channel_param(bytes, sorted, target.B, 2),
        ];
    }

    /// <summary>
    /// Returns how to mix the source's channels to get one channel of the target colour: the weights of the three source channels, and a constant
    /// that is added.
    /// </summary>
    /// <param name="sorted">The source's channels, sorted by brightness. The darkest comes first.</param>
    /// <param name="index">The channel of the target colour: 0 for red, 1 for green, 2 for blue.</param>
    public static Vector4 cal_mix_channel_param(int[] source, int[] sorted, int target, int index)
    {
        var max = MaxWeight * sorted.Sum();
        if (max < target) return new Vector4(MaxWeight, MaxWeight, MaxWeight, (target - max) / 255f);
        var weights = Vector4.Zero;
        weights[index] = 1;
        var reached = source[index];
        if (reached > target) weights[index] = target / (float)reached;
        else if (reached < target) Brighten(ref weights, source, sorted, target, index);
        return weights;
    }

    /// <summary>
    /// Increases the weights of the source's channels, starting with the brightest channel, until their weighted sum reaches the target value.
    /// </summary>
    static void Brighten(ref Vector4 weights, int[] source, int[] sorted, int target, int index)
    {
        var reached = source[index];
        for (var i = sorted.Length - 1; i >= 0; i--)
        {
            var brightness = sorted[i];
            // If several channels have this brightness, always uses the first of them.
            var channel = Array.IndexOf(source, brightness);
            var room = channel == index ? MaxWeight - 1 : MaxWeight;
            var need = (target - reached) / (float)brightness;
            if (need <= room)
            {
                weights[channel] += need;
                return;
            }
            weights[channel] = MaxWeight;
            reached += room * brightness;
        }
    }
}
