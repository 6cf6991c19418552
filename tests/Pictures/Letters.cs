using Renderer;

namespace Pictures;

static class Letters
{
    /// <summary>The build goes on without the packages, and says so.</summary>
    public static void Need() =>
        Assert.SkipUnless(Array.Exists(typeof(FontBook).Assembly.GetManifestResourceNames(), static name => name.EndsWith(".woff", StringComparison.Ordinal)),
            "npm has brought no letters of other scripts to this build");
}
