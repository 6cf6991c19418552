using Renderer;

namespace Pictures;

static class FontPackages
{
    public static void SkipIfMissing() =>
        Assert.SkipUnless(Array.Exists(typeof(FontBook).Assembly.GetManifestResourceNames(), static name => name.EndsWith(".woff", StringComparison.Ordinal)),
            "this build has no fonts for other scripts: npm did not download them");
}
