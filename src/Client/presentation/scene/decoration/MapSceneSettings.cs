using System.Numerics;

namespace Client;

/// <summary>How a map is seen: its view, its light and air, its weather.</summary>
public sealed class MapSceneSettings : Component
{
    const string UsualMood = "battle";

    /// <summary>A place of the art recipes, from which comes what is not set here.</summary>
    [Authored] public string Place = "";
    [Authored] public Vector3? CameraAt;
    /// <summary>Degrees.</summary>
    [Authored] public Vector3? CameraTurn;
    [Authored] public Color CameraBackGroud = Color.Black;
    [Authored] public float View;
    /// <summary>What the camera looks at, and turns around.</summary>
    [Authored] public Vector3? Focus;
    /// <summary>Light, air and sky by name.</summary>
    [Authored] public string Mood = "";

    /// <summary>The states of the map's own flights.</summary>
    [Authored] public string CameraController = "";
    /// <summary>The flights by kind; the first one leads in.</summary>
    [Authored] public string[] CameraAnimations = [];

    /// <summary>1 is rain.</summary>
    [Authored] public int Weather;
    [Authored] public float WeatherIntensity = 0.5f;
    /// <summary>Where it blows, and how far it bends the plants.</summary>
    [Authored] public Vector4 Wind = new(1, 0.05f, 1, 0.05f);
    /// <summary>How fast gusts come and go.</summary>
    [Authored] public float WindFrequency = 0.05f;

    public Vector3 CameraPos => CameraAt ?? Recipe.At;
    public Vector3 CameraRotation => CameraTurn ?? Angles.FromRotation(Angles.Look(Recipe.Look - CameraPos, Vector3.UnitY));
    public float FiledOfView => View > 0 ? View : Recipe.Fov;
    public Vector3 FocusPoint => Focus ?? Recipe.Look;

    SceneView Recipe => field ??= (Place.Length > 0 ? Scenery.ViewOf(Place)?.View : null) ?? new SceneView();

    /// <summary>Shadows that the game lays out itself fall as those of the renderer do.</summary>
    protected override void OnCreate() => Node.Find(SceneDefine.MAINLIGHT)?.Rotation = Angles.Look(-MakeMood().KeyDirection, Vector3.UnitY);

    protected override void OnDisable() => World.Service<RenderScene>().Wind = default;

    protected override void OnUpdate() => TreeHelper.Blow(World, Wind, WindFrequency);

    /// <summary>None when the map has no such flight.</summary>
    public string? getClipByType(int type) => CameraController.Length > 0 ? CameraAnimations.ElementAtOrDefault(type) : null;

    /// <summary>A copy, which weather may change.</summary>
    public Atmosphere MakeMood()
    {
        var name = Mood.Length > 0 ? Mood : Place.Length > 0 ? Scenery.ViewOf(Place)?.Mood : null;
        return Atmospheres.Get(name ?? UsualMood);
    }
}
