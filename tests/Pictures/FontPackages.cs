using Renderer;

namespace Pictures;

static class FontPackages
{
    public static void Need() =>
        Assert.SkipUnless(Array.Exists(typeof(FontBook).Assembly.GetManifestResourceNames(), static name => name.EndsWith(".woff", StringComparison.Ordinal)),
            "npm has brought no letters of other scripts to this build");
}
