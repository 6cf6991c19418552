using SkiaSharp;

namespace Renderer.Tests;

public sealed class AtlasTests
{
    const int Size = 600;

    [Fact]
    public void Pictures_go_on_clear_pages_one_after_the_other_and_keep_their_places()
    {
        using var atlas = new Atlas();
        Fill();
        // The window starts anew when all pages are full.
        atlas.Dispose();
        Fill();

        void Fill()
        {
            var spots = Enumerable.Range(1, 20).Select(i => atlas.Paint(Size, Size, canvas => canvas.DrawRect(0, 0, Size / 2, Size, new SKPaint { Color = Color(i) }))).ToArray();
            Assert.Equal(3, atlas.Pages.Count);
            for (var i = 0; i < spots.Length; i++)
            {
                var bitmap = atlas.Pages[spots[i].Page].Bitmap;
                Assert.Equal(Color(i + 1), bitmap.GetPixel(spots[i].Left + 9, spots[i].Top + 9));
                Assert.Equal(SKColor.Empty, bitmap.GetPixel(spots[i].Left + Size - 9, spots[i].Top + 9));
            }
        }
    }

    static SKColor Color(int i) => new((byte)(i * 10), 90, 40);
}
