using SkiaSharp;

namespace Renderer.Tests;

public sealed class AtlasTests
{
    const int Size = 600;

    [Fact]
    public void Images_fill_cleared_atlas_pages_in_order_and_keep_their_positions()
    {
        using var atlas = new Atlas();
        Fill();
        // Clears the atlas and fills it again, as the window does when all pages are full.
        atlas.Dispose();
        Fill();

        void Fill()
        {
            var spots = Enumerable.Range(1, 20).Select(i => atlas.Paint(Size, Size, canvas => canvas.DrawRect(0, 0, Size / 2, Size, new SKPaint { Color = Color(i) }))).ToArray();
            Assert.Equal(3, atlas.Pages.Count);
            using var all = new SKBitmap(Atlas.PageSize, Atlas.PageSize * 3);
            using (var canvas = new SKCanvas(all))
            {
                foreach (var (page, number) in atlas.Pages.Select(static (page, number) => (page, number)))
                    foreach (var (left, top, picture) in page.Uploads) canvas.DrawBitmap(picture.Value, left, top + Atlas.PageSize * number, SKSamplingOptions.Default);
            }
            for (var i = 0; i < spots.Length; i++)
            {
                var (left, top) = (spots[i].Left, spots[i].Top + Atlas.PageSize * spots[i].Page);
                Assert.Equal(Color(i + 1), all.GetPixel(left, top));
                Assert.Equal(SKColor.Empty, all.GetPixel(left - 1, top));
                Assert.Equal(SKColor.Empty, all.GetPixel(left + Size - 9, top + 9));
            }
        }
    }

    static SKColor Color(int i) => new((byte)(i * 10), 90, 40);
}
