using SkiaSharp;

namespace Renderer;

/// <summary>The game's name on its enamel sign.</summary>
static class LogoPicture
{
    /// <summary>The size that the numbers below are made for.</summary>
    const float Width = 660, Height = 215;
    const string Name = "TINHOLM", Motto = "The last town with its lamps lit";
    const float LetterSize = 105, Spacing = 29, Extrusion = 7;

    public static void Paint(Easel easel, int width, int height)
    {
        var scale = Math.Min(width / Width, height / Height);
        easel.Canvas.Translate((width - Width * scale) / 2, (height - Height * scale) / 2);
        easel.Canvas.Scale(scale);
        var sign = new SKRect(16, 22, 642, 170);
        Ropes(easel, sign);
        Plates.Sign(easel, Style(easel, "tomato"), sign);
        foreach (var (x, y) in new[] { (21, 27), (637, 27), (21, 152), (637, 152) })
            Beads.Rivet(easel, Style(easel, "ember"), SKRect.Create(x - 10, y - 10, 20, 20));
        Letters(easel, sign.MidX);
        var plate = SKRect.Create(sign.MidX - 166, 154, 332, 50);
        Plates.Plate(easel, Style(easel, "petrol"), plate);
        using var motto = easel.Letters(Motto, 23, new SKPoint(plate.MidX, plate.MidY));
        easel.Fill(motto, easel.Tokens.Line);
    }

    static SpriteStyle Style(Easel easel, string tone) => new()
    {
        Shape = "sign", Tone = easel.Tokens.Tones[tone], Width = 0, Height = 0,
        Options = new Dictionary<string, string> { ["scoop"] = tone == "petrol" ? "small" : "window" },
    };

    static void Ropes(Easel easel, SKRect sign)
    {
        foreach (var x in new[] { sign.Left + 84, sign.Right - 84 })
        {
            using var rope = Outlines.Box(new SKRect(x - 2, -4, x + 2, sign.Top));
            easel.Grown(rope, easel.Tokens.Ink, 1);
            easel.Fill(rope, easel.Tokens.Tones["cream"].Lip);
        }
    }

    static void Letters(Easel easel, float middle)
    {
        var letters = Name.Select(letter => easel.Letters($"{letter}", LetterSize, new SKPoint(0, 96))).ToArray();
        var x = middle - (letters.Sum(static l => l.TightBounds.Width) + Spacing * (letters.Length - 1)) / 2;
        foreach (var letter in letters)
        {
            var box = letter.TightBounds;
            letter.Transform(SKMatrix.CreateTranslation(x - box.Left, 0));
            x += box.Width + Spacing;
        }
        // All edges first, so that none covers a letter.
        foreach (var letter in letters)
        {
            for (var down = Extrusion; down >= 0; down--)
            {
                easel.Canvas.Save();
                easel.Canvas.Translate(0, down);
                easel.Grown(letter, easel.Tokens.Tones["tomato"].Edge, 5.5f);
                easel.Canvas.Restore();
            }
        }
        for (var i = 0; i < letters.Length; i++)
        {
            // One lamp is lit.
            var tone = easel.Tokens.Tones[Name[i] == 'I' ? "ember" : "cream"];
            easel.Fill(letters[i], letters[i].TightBounds, (tone.Light, 0), (tone.Face, 1));
            letters[i].Dispose();
        }
    }
}
