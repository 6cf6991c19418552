namespace Client;

/// <summary>The camera pose, lighting, atmosphere and weather of a map.</summary>
public sealed class MapSceneSettings : Component
{
    const string DefaultMood = "battle";

    /// <summary>The name of a scene in the art recipes. Its values are used for everything that is not set in this component.</summary>
    [Authored] public string Place = "";
    [Authored] public Vector3? CameraAt;
    /// <summary>The rotation of the camera, in degrees.</summary>
    [Authored] public Vector3? CameraTurn;
    [Authored] public Color CameraBackGroud = Color.Black;
    [Authored] public float View;
    /// <summary>The point that the camera looks at and orbits.</summary>
    [Authored] public Vector3? Focus;
    /// <summary>The name of a preset for lighting, atmosphere and sky.</summary>
    [Authored] public string Mood = "";

    /// <summary>The name of the set of animation states for the map's own camera movements.</summary>
    [Authored] public string CameraController = "";
    /// <summary>The names of the camera animations. The index is the animation's type. The first one introduces the map.</summary>
    [Authored] public string[] CameraAnimations = [];

    /// <summary>The type of weather. 1 is rain.</summary>
    [Authored] public int Weather;
    [Authored] public float WeatherIntensity = 0.5f;
    /// <summary>The wind. X, Y and Z are its direction, and W is how far it bends plants.</summary>
    [Authored] public Vector4 Wind = new(1, 0.05f, 1, 0.05f);
    /// <summary>Gusts per second.</summary>
    [Authored] public float WindFrequency = 0.05f;

    public Vector3 CameraPos => CameraAt ?? Recipe.At;
    public Vector3 CameraRotation => CameraTurn ?? Angles.FromRotation(Angles.Look(Recipe.Look - CameraPos, Vector3.UnitY));
    public float FiledOfView => View > 0 ? View : Recipe.Fov;
    public Vector3 FocusPoint => Focus ?? Recipe.Look;

    SceneView Recipe => field ??= (Place.Length > 0 ? Scenery.ViewOf(Place)?.View : null) ?? new SceneView();

    /// <summary>Turns the main light in the direction of the map's lighting, so that figures' flat shadows match the other shadows.</summary>
    protected override void OnCreate() => Node.Find(SceneDefine.MAINLIGHT)?.Rotation = Angles.Look(-MakeMood().KeyDirection, Vector3.UnitY);

    protected override void OnDisable() => World.Service<RenderScene>().Wind = default;

    protected override void OnUpdate() => TreeHelper.ApplyWind(World, Wind, WindFrequency);

    /// <summary>Returns the name of a camera animation, or null if the map has none of this type.</summary>
    public string? getClipByType(int type) => CameraController.Length > 0 ? CameraAnimations.ElementAtOrDefault(type) : null;

    /// <summary>Returns a copy of the map's lighting and atmosphere, so that weather effects can change it.</summary>
    public Atmosphere MakeMood()
    {
        var name = Mood.Length > 0 ? Mood : Place.Length > 0 ? Scenery.ViewOf(Place)?.Mood : null;
        return Atmospheres.Get(name ?? DefaultMood);
    }
}
