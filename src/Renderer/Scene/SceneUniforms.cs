using System.Runtime.InteropServices;
using System.Text;

namespace Renderer;

/// <summary>The values that all shader programs share while a view is drawn. In shaders, their names begin with a lower-case letter.</summary>
[StructLayout(LayoutKind.Sequential)]
struct SceneUniforms
{
    public Vector4 ClipX, ClipY, ClipZ, ClipW;
    public Vector4 Eye;
    public Vector4 KeyDirection, KeyColor, ShadeColor, DeepColor, SkyColor, BounceColor;
    /// <summary>The colour of the light on the edges of bodies, with its strength in w.</summary>
    public Vector4 RimColor;
    public Vector4 FogColor, Fog, Ramp;
    public Vector4 Flash, FlashColor;
    /// <summary>x, y: the width and height in pixels. z: the width of the dark outlines around bodies.</summary>
    public Vector4 Screen;
    /// <summary>The colours of the sky's gradient. SkyMiddle.W is the height at which the middle colour is reached.</summary>
    public Vector4 SkyBottom, SkyMiddle, SkyTop;
    public Vector4 Wind;
    /// <summary>x: the threshold. y: the gain. z: unused. w: whether the image is upside down.</summary>
    public Vector4 Bloom;
    /// <summary>
    /// Lets solid objects write their height to the alpha channel. X is the height that is written as 0, and Y is the increase per unit. If Y is 0,
    /// the objects write their alpha.
    /// </summary>
    public Vector4 Heights;

    public static int Count => Marshal.SizeOf<SceneUniforms>() / Marshal.SizeOf<Vector4>();

    public static string Declarations()
    {
        var text = new StringBuilder($"uniform vec4 scene[{Count}];\n");
        var index = 0;
        foreach (var field in typeof(SceneUniforms).GetFields().OrderBy(f => Marshal.OffsetOf<SceneUniforms>(f.Name)))
            text.Append($"#define {char.ToLowerInvariant(field.Name[0])}{field.Name[1..]} scene[{index++}]\n");
        return text.ToString();
    }

    public void Set(in CameraView view)
    {
        var m = view.ViewProjection;
        ClipX = new Vector4(m.M11, m.M12, m.M13, m.M14);
        ClipY = new Vector4(m.M21, m.M22, m.M23, m.M24);
        ClipZ = new Vector4(m.M31, m.M32, m.M33, m.M34);
        ClipW = new Vector4(m.M41, m.M42, m.M43, m.M44);
        Eye = new Vector4(view.Eye, 1);
    }

    public void Set(Atmosphere mood, Light? light)
    {
        var direction = light is null ? mood.KeyDirection : -light.Node.Forward;
        // Keeps the light above the horizon, since shadows need light from above.
        direction.Y = Math.Max(direction.Y, 0.15f);
        KeyDirection = new Vector4(Vector3.Normalize(direction), 0);
        KeyColor = mood.KeyColor.ToVector() * mood.KeyGain;
        if (light is not null) KeyColor *= light.Color.ToVector() * light.Strength;
        ShadeColor = mood.ShadeColor.ToVector();
        DeepColor = mood.DeepColor.ToVector();
        SkyColor = mood.SkyColor.ToVector();
        BounceColor = mood.BounceColor.ToVector();
        RimColor = mood.RimColor.ToVector() with { W = mood.Rim };
        FogColor = mood.FogColor.ToVector();
        Fog = new Vector4(mood.Fog, 0);
        Ramp = new Vector4(mood.Ramp, 0, 0);
        SkyBottom = mood.Sky.Bottom.ToVector();
        SkyMiddle = mood.Sky.Middle.ToVector() with { W = mood.Sky.Bend };
        SkyTop = mood.Sky.Top.ToVector();
    }

    public void Set(Flash flash, Vector3 eye)
    {
        Flash = new Vector4(flash.Position - eye, Math.Max(flash.Reach, 0.001f));
        FlashColor = new Vector4(flash.Color, flash.Reach > 0 ? 1 : 0);
    }
}
