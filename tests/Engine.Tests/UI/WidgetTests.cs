using System.Numerics;

namespace Engine.Tests;

public sealed class WidgetTests : IDisposable
{
    readonly Screen screen = new();

    public void Dispose() => screen.Dispose();

    [Fact]
    public void AnotherPivotKeepsThePictureAndMovesTheNode()
    {
        var sprite = screen.Sprite("s", 100, 50, 40, 20);
        sprite.Node.LocalScale = new Vector3(2, 2, 1);
        sprite.Node.LocalAngles = new Vector3(0, 0, 90);
        foreach (var pivot in Enum.GetValues<Pivot>())
        {
            sprite.Pivot = pivot;
            var drawn = sprite.Area.Transform(sprite.Node.Matrix);
            Assert.True(Vector2.Distance(new Vector2(100, 50), drawn.Center) < 0.01f, $"{pivot}: {drawn}");
        }
        Assert.NotEqual(100, sprite.Node.LocalPosition.X);
    }

    [Theory]
    [InlineData(200, 100, 30, 170)] // The corners keep their size.
    [InlineData(30, 100, 15, 15)] // The sprite is too narrow, so its corners are squeezed.
    public void SlicedSpritesKeepTheirCorners(int width, int height, float firstCut, float secondCut)
    {
        screen.Art.Set("plate", new Region
        {
            Uv = new Vector4(0, 0, 1, 1), Size = new Vector2(80, 80), Slice = new Vector4(30), Outset = new Vector4(10),
        });
        screen.Sprite("plate", width / 2f, 0, width, height);

        var quads = screen.Quads();

        Assert.Equal(-10, quads.Min(q => q.Left));
        Assert.Equal(width + 10, quads.Max(q => q.Right));
        Assert.Equal(-height / 2 - 10, quads.Min(q => q.Bottom));
        Assert.Contains(quads, q => q.Right == firstCut);
        Assert.Contains(quads, q => q.Left == secondCut);
        var list = screen.Ui.Draw();
        Assert.Contains(list.Vertices[..list.VertexCount], v => v.Position.X == firstCut && MathF.Abs(v.Uv.X - 0.4f) < 1e-5f);
    }

    /// <summary>When the scene changes, such an image is torn into strips.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ImageOfTheScreenLooksTheSameOnAMirroredScreen(bool isMirrored)
    {
        screen.Ui.View.IsMirrored = isMirrored;
        var image = new RenderTarget(1334, 750) { ShowsScreen = true };
        for (var i = 0; i < 2; i++)
        {
            var strip = screen.Node("strip", (i - 0.5f) * 667).Add<UITexture>();
            (strip.Source, strip.Part) = (image, new Vector4(i / 2f, 0, (i + 1) / 2f, 1));
            strip.SetSize(667, 750);
        }
        var list = screen.Ui.Draw();
        Assert.Equal(8, list.VertexCount);
        Assert.All(list.Vertices[..list.VertexCount], v => Assert.Equal(screen.Ui.View.ToPixel(v.Position).X / 1334, v.Uv.X, 0.001f));
    }

    [Fact]
    public void AFilledBarCutsThePictureInsteadOfSqueezingIt()
    {
        var bar = screen.Sprite("bar", 0, 0, 100, 20);
        bar.Fill = SpriteFill.Horizontal;
        bar.FillAmount = 0.25f;
        var list = screen.Ui.Draw();
        Assert.Equal(new UiRectangle(-50, -10, -25, 10), screen.Quads().Single());
        Assert.Equal(0.25f, list.Vertices[1].Uv.X);

        bar.FillReversed = true;
        Assert.Equal(new UiRectangle(25, -10, 50, 10), screen.Quads().Single());
        Assert.Equal(0.75f, screen.Ui.Draw().Vertices[0].Uv.X);

        bar.FillAmount = 0;
        Assert.Empty(screen.Quads());
    }

    [Theory]
    [InlineData(0.125f)]
    [InlineData(0.3f)]
    [InlineData(1f)]
    public void RadialFillStartsAtTheTop(float amount)
    {
        foreach (var reversed in new[] { false, true })
        {
            var clock = screen.Sprite("clock", 0, 0, 100, 100);
            clock.Fill = SpriteFill.Radial;
            clock.FillAmount = amount;
            clock.FillReversed = reversed;
            var list = screen.Ui.Draw();
            var points = list.Vertices[..list.VertexCount];
            // The area of the triangles is only exact if the amount is a multiple of an eighth of a turn.
            var area = points.Chunk(4).Sum(q => Math.Abs(Cross(q[1].Position, q[2].Position)) / 2);
            if (amount * 8 % 1 == 0) Assert.Equal(10000 * amount, area, 0.5);
            Assert.Contains(points, p => Vector2.Distance(p.Position, new Vector2(0, 50)) < 0.01f);
            if (amount < 0.5f) Assert.All(points, p => Assert.True(reversed ? p.Position.X <= 0.01f : p.Position.X >= -0.01f));
            clock.Node.DestroyNow();
        }

        static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
    }

    [Fact]
    public void MirroredSpritesTurnTheirPicture()
    {
        var sprite = screen.Sprite("s");
        sprite.Mirror = SpriteMirror.Horizontal;
        Assert.Equal(new Vector2(1, 0), screen.Ui.Draw().Vertices[0].Uv);
        sprite.Mirror = SpriteMirror.Both;
        Assert.Equal(new Vector2(1, 1), screen.Ui.Draw().Vertices[0].Uv);
    }

    [Fact]
    public void SpriteWithoutASizeUsesTheSizeOfItsImage()
    {
        var sprite = screen.Node("icon").Add<UISprite>();
        sprite.SpriteName = "icon_48x40";
        Assert.Equal((48, 40), (sprite.Width, sprite.Height));
        sprite.KeepsAspect = true;
        sprite.Width = 96;
        Assert.Equal((96, 80), (sprite.Width, sprite.Height));
        sprite.SpriteName = "";
        Assert.Empty(screen.Quads());
    }

    [Fact]
    public void AnchorsFollowTheSizeOfTheirReferenceButLeaveTweensAlone()
    {
        var bar = screen.Sprite("bar", 100, 0, 200, 40);
        var node = screen.Node("group", parent: screen.Node("between", 7, 7, bar.Node));
        var anchor = node.Add<UIAnchor>();
        (anchor.Side, anchor.Offset) = (Pivot.TopRight, new Vector2(-10, -5));
        Assert.Equal(new Vector3(190, 15, 0), node.Position);

        node.LocalPosition = Vector3.Zero;
        screen.World.Run(3);
        Assert.Equal(Vector3.Zero, node.LocalPosition);

        bar.Width = 300;
        Assert.Equal(new Vector3(240, 15, 0), node.Position);
    }

    [Fact]
    public void AnchorsWithoutAReferenceUseTheScreen()
    {
        var anchor = screen.Node("corner").Add<UIAnchor>();
        anchor.Side = Pivot.BottomLeft;
        Assert.Equal(new Vector3(-667, -375, 0), anchor.Node.Position);
        screen.Ui.View.Height = 1000;
        Assert.Equal(-500, anchor.Node.Position.Y);
    }

    [Fact]
    public void AProgressBarGrowsFromItsLeftEnd()
    {
        var node = screen.Node("bar");
        var fill = screen.Sprite("fill", 0, 0, 200, 10, node);
        var bar = node.Add<UIProgressBar>();
        var values = new List<float>();
        bar.Changed += values.Add;

        bar.Value = 0.3f;
        Assert.Equal((60, -100f), (fill.Width, fill.Area.Transform(fill.Node.Matrix).Left));
        bar.Value = 7;
        Assert.Equal(200, fill.Width);
        bar.Value = -1;
        Assert.Equal("", screen.Drawn());
        bar.Value = 0;
        Assert.Equal([0.3f, 1, 0], values);
    }

    [Fact]
    public void ABarTooShortForItsRoundEndsIsCutOff()
    {
        screen.Art.Set("fill", new Region { Uv = new Vector4(0, 0, 1, 1), Size = new Vector2(60, 20), Slice = new Vector4(20, 0, 20, 0) });
        var node = screen.Node("bar");
        screen.Sprite("fill", 100, 0, 200, 20, node);
        node.Add<UIProgressBar>().Value = 0.1f;
        var list = screen.Ui.Draw();
        Assert.Equal(20, screen.Quads().Max(q => q.Right));
        Assert.Equal((20, 1 / 3f), (list.Vertices[1].Position.X, list.Vertices[1].Uv.X));
    }

    [Fact]
    public void SliderFollowsTheFingerAndReportsItsRelease()
    {
        var node = screen.Node("slider");
        screen.Sprite("fill", 0, 0, 200, 10, node);
        var thumb = screen.Node("Thumb", parent: node);
        var slider = node.Add<UISlider>();
        slider.Value = 0.5f;
        var ends = new List<float>();
        slider.DragEnd += ends.Add;

        screen.Hand.Press(new Vector2(-50, 0));
        Assert.Equal(0.25f, slider.Value, 0.01f);
        screen.Hand.MoveTo(new Vector2(50, 200));
        Assert.Equal(0.75f, slider.Value, 0.01f);
        Assert.Equal(50, thumb.Position.X, 0.5f);
        screen.Hand.Release(new Vector2(900, 0));
        Assert.Equal([1f], ends);
    }

    [Fact]
    public void AClonedWidgetLooksLikeItsOriginal()
    {
        var cell = screen.Sprite("cell", 0, 0, 30, 20);
        cell.Pivot = Pivot.TopLeft;
        cell.Color = Color.Parse("11223344");
        cell.Node.Active = false;
        var copy = cell.Node.Clone().Get<UISprite>()!;
        copy.Node.Active = true;
        Assert.Equal((30, 20, Pivot.TopLeft, cell.Color, "cell"),
            (copy.Width, copy.Height, copy.Pivot, copy.Color, copy.SpriteName));
        Assert.Equal(cell.Node.LocalPosition, copy.Node.LocalPosition);
    }
}
