/*
 * Turns a file extension into a resource kind, and that kind into a runtime type, through two
 * fixed tables that hold no state.
 */
namespace Client;

public sealed partial class ResourceManager
{
    /// <summary>The loading state of a bundle.</summary>
    public enum ResStatu { NULL, WEB_LOADING, INNER_LOADING, READY, ERROR }

    public enum ResType { Bytes, Template, Material, Shader, Scene, Mp3, Image, Controller }

    /// <summary>
    /// Compares exactly, so the extension must be lower case and without a dot: "png" gives Image,
    /// but ".png" or "PNG" gives Template.
    /// </summary>
    public static ResType GetResType(string extension) => extension switch
    {
        "bytes" or "txt" => ResType.Bytes,
        "mat" => ResType.Material,
        "shader" => ResType.Shader,
        "scene" => ResType.Scene,
        "wav" or "mp3" => ResType.Mp3,
        "psd" or "png" or "exr" or "tga" => ResType.Image,
        "controller" => ResType.Controller,
        _ => ResType.Template,
    };

    /// <summary>
    /// Scene has no case of its own and gets Template's type.
    /// </summary>
    [ForScripts] public static Type GetSystemType(ResType type) => type switch
    {
        ResType.Bytes => typeof(TextAsset),
        ResType.Material => typeof(Material),
        ResType.Shader => typeof(string),
        ResType.Mp3 => typeof(SoundClip),
        ResType.Image => typeof(Picture),
        ResType.Controller => typeof(StateSet),
        _ => typeof(Template),
    };
}
