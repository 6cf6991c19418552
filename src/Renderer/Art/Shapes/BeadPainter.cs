using SkiaSharp;

namespace Renderer;

/// <summary>Glass buttons in the shape of pills and balls, and also rivets, badges and switches.</summary>
static class BeadPainter
{
    /// <summary>
    /// A bead with an icon only gets a glint if the bead is at least this high. On smaller beads, the glint would make the icon hard to read.
    /// </summary>
    const float MinGlintHeight = 40;

    /// <summary>Paints a glass button. Options: "state=pressed|off"; "plain" leaves out the glint.</summary>
    public static void PaintBead(Easel easel, SpriteStyle style, SKRect box)
    {
        var bead = easel.Tokens.Sprite.Bead;
        var off = easel.Tokens.Tones["off"];
        var tone = style.Is("state", "off") ? off : style.Tone;
        var pressed = style.Is("state", "pressed");
        if (pressed) box.Top += bead.Pressed.Down;
        var lip = pressed ? 0 : bead.Lip * Math.Min(1, box.Height / bead.Heights[0]);
        using var body = Outlines.Pill(box);
        if (!pressed) easel.Shadow(body, bead.Shadow);
        easel.FillWidened(body, tone.Edge, bead.Edge);
        easel.Fill(body, tone.Lip);
        var raised = box;
        raised.Offset(0, -lip);
        using var risen = Outlines.Pill(raised);
        using var face = Outlines.Combine(body, risen, SKPathOp.Intersect);
        easel.Fill(face, box, (tone.Light, 0), (tone.Face, 0.62f), (tone.Face, 1));
        PaintLight(easel, body, box, bead.Light);
        var isTiny = style.Has("plain") || style.Icon is not null && box.Height < MinGlintHeight;
        if (tone != off && !isTiny) PaintGlint(easel, box, lip, bead.Glint, pressed ? bead.Pressed.Glint : 1);
    }

    static void PaintLight(Easel easel, SKPath body, SKRect box, Stroke light)
    {
        // Paints the highlight only on the flat part between the round ends, and a little beyond it.
        var inside = SKRect.Inflate(box, -box.Height * 0.3f, 0);
        using var flat = Outlines.RoundedBox(new SKRect(inside.Left, box.Top, inside.Right, box.Top + light.Width), light.Width / 2);
        easel.PaintClipped(body, () => easel.Fill(flat, SKColors.White.Alpha(light.Alpha)));
    }

    static void PaintGlint(Easel easel, SKRect box, float lip, GlintStyle glint, float strength)
    {
        var height = box.Height;
        var center = new SKPoint(box.Left + height / 2, box.Top + (height - lip / 2) / 2);
        var radius = height * 0.36f;
        using var arc = Outlines.Arc(center, radius, glint.Arc[0], glint.Arc[1]);
        var (sin, cos) = MathF.SinCos(glint.Dot * MathF.PI / 180);
        using var dot = Outlines.Circle(new SKPoint(center.X + radius * cos, center.Y + radius * sin), height * glint.Width * 0.48f);
        var white = SKColors.White.Alpha(glint.Alpha * strength);
        easel.Line(arc, white, height * glint.Width * 0.95f);
        easel.Fill(dot, white);
    }

    public static void PaintRivet(Easel easel, SpriteStyle style, SKRect box)
    {
        var (center, radius) = (box.Center, box.ShortSide / 2);
        using var ball = Outlines.Circle(center, radius);
        easel.Shadow(ball, easel.Tokens.Sprite.Bead.Shadow with { Y = 2, Blur = 3 });
        easel.FillWidened(ball, style.Tone.Edge, 2.5f);
        using var shader = SKShader.CreateRadialGradient(new SKPoint(center.X - radius * 0.3f, center.Y - radius * 0.35f), radius * 1.5f,
            [style.Tone.Light, style.Tone.Face, style.Tone.Lip], [0, 0.55f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        easel.Canvas.DrawPath(ball, paint);
        using var glint = Outlines.Oval(SKRect.Create(center.X - radius * 0.6f, center.Y - radius * 0.66f, radius * 0.62f, radius * 0.42f));
        easel.Fill(glint, SKColors.White.Alpha(0.75f));
    }

    /// <summary>Paints a dot or a pill shape with a cream rim. Option: text=…</summary>
    public static void PaintBadge(Easel easel, SpriteStyle style, SKRect box)
    {
        var rim = easel.Tokens.Sprite.Badge.Rim * Math.Min(1, box.Height / easel.Tokens.Sprite.Badge.Size);
        using var outer = Outlines.Pill(box);
        easel.Shadow(outer, easel.Tokens.Sprite.Bead.Shadow with { Y = 2, Blur = 3 });
        easel.Fill(outer, easel.Tokens.Line);
        var inside = SKRect.Inflate(box, -rim, -rim);
        using var inner = Outlines.Pill(inside);
        easel.Fill(inner, inside, (style.Tone.Light, 0), (style.Tone.Face, 0.8f), (style.Tone.Face, 1));
        if (style.Text != "")
        {
            using var letters = easel.Text(style.Text, box.Height * 0.66f, box.Center);
            easel.Fill(letters, SKColors.White);
            return;
        }
        if (style.Has("plain")) return;
        using var glint = Outlines.Circle(new SKPoint(box.Left + box.Height * 0.38f, box.Top + box.Height * 0.35f), box.Height * 0.1f);
        easel.Fill(glint, SKColors.White.Alpha(0.7f));
    }

    /// <summary>Paints a switch. Option: state=on|off.</summary>
    public static void PaintSwitch(Easel easel, SpriteStyle style, SKRect box)
    {
        var on = style.Is("state", "on");
        var tones = easel.Tokens.Tones;
        var inside = SKRect.Inflate(box, -1.25f, -1.25f);
        using var track = Outlines.Pill(inside);
        easel.Fill(track, on ? tones["leaf"].Lip : easel.Tokens.Well);
        easel.Line(track, on ? tones["leaf"].Light : easel.Tokens.Line.Alpha(0.5f), 2.5f);
        var size = box.Height - 4;
        var knob = SKRect.Create(on ? box.Right - size - 2 : box.Left + 2, box.Top + 2, size, size);
        PaintBead(easel, new SpriteStyle { Shape = "bead", Tone = on ? tones["leaf"] : tones["slate"], Width = size, Height = size }, knob);
    }
}
