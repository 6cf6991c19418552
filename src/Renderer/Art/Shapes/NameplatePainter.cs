using SkiaSharp;

namespace Renderer;

/// <summary>
/// A name in large letters on an enamel sign that hangs from ropes, with a line of text on a plate below it. Options: text=NAME, under=TEXT,
/// lit=LETTER for the highlighted letter.
/// </summary>
static class NameplatePainter
{
    /// <summary>All positions and sizes in this class are for a sign of this size. The finished sign is scaled to fit its box.</summary>
    const float Width = 660, Height = 215;
    const float TextSize = 105, Spacing = 29, Extrusion = 7;

    public static void PaintNameplate(Easel easel, SpriteStyle style, SKRect box)
    {
        var scale = Math.Min(box.Width / Width, box.Height / Height);
        easel.Canvas.Save();
        easel.Canvas.Translate(box.MidX - Width * scale / 2, box.MidY - Height * scale / 2);
        easel.Canvas.Scale(scale);
        Paint(easel, style);
        easel.Canvas.Restore();
    }

    static void Paint(Easel easel, SpriteStyle style)
    {
        var sign = new SKRect(16, 22, 642, 170);
        PaintRopes(easel, sign);
        PlatePainter.PaintSign(easel, CreateStyle(style.Tone, "window"), sign);
        foreach (var (x, y) in new[] { (21, 27), (637, 27), (21, 152), (637, 152) })
            BeadPainter.PaintRivet(easel, CreateStyle(easel.Tokens.Tones["ember"], "window"), SKRect.Create(x - 10, y - 10, 20, 20));
        PaintLetters(easel, style, sign.MidX);
        if (style.Options.GetValueOrDefault("under") is not { } words) return;
        var plate = SKRect.Create(sign.MidX - 166, 154, 332, 50);
        PlatePainter.PaintPlate(easel, CreateStyle(easel.Tokens.Tones["petrol"], "small"), plate);
        using var motto = easel.Text(words, 23, plate.Center);
        easel.Fill(motto, easel.Tokens.Line);
    }

    static SpriteStyle CreateStyle(Tone tone, string scoop) => new()
    {
        Shape = "sign", Tone = tone, Width = 0, Height = 0, Options = new Dictionary<string, string> { ["scoop"] = scoop },
    };

    static void PaintRopes(Easel easel, SKRect sign)
    {
        foreach (var x in new[] { sign.Left + 84, sign.Right - 84 })
        {
            using var rope = Outlines.Box(new SKRect(x - 2, -4, x + 2, sign.Top));
            easel.FillWidened(rope, easel.Tokens.Ink, 1);
            easel.Fill(rope, easel.Tokens.Tones["cream"].Lip);
        }
    }

    static void PaintLetters(Easel easel, SpriteStyle style, float middle)
    {
        var letters = style.Text.Select(letter => easel.Text($"{letter}", TextSize, new SKPoint(0, 96))).ToArray();
        var x = middle - (letters.Sum(static l => l.TightBounds.Width) + Spacing * (letters.Length - 1)) / 2;
        foreach (var letter in letters)
        {
            var box = letter.TightBounds;
            letter.Transform(SKMatrix.CreateTranslation(x - box.Left, 0));
            x += box.Width + Spacing;
        }
        // Paints the edges of all letters first, so that no edge covers a letter.
        foreach (var letter in letters)
        {
            for (var down = Extrusion; down >= 0; down--)
            {
                easel.Canvas.Save();
                easel.Canvas.Translate(0, down);
                easel.FillWidened(letter, style.Tone.Edge, 5.5f);
                easel.Canvas.Restore();
            }
        }
        for (var i = 0; i < letters.Length; i++)
        {
            var tone = easel.Tokens.Tones[style.Is("lit", $"{style.Text[i]}") ? "ember" : "cream"];
            easel.Fill(letters[i], letters[i].TightBounds, (tone.Light, 0), (tone.Face, 1));
            letters[i].Dispose();
        }
    }
}
