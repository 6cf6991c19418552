namespace Client;

/// <summary>
/// Plays a cut-scene on its node, with its animation, its events and a camera that is attached to the node. The cut-scene pauses while assets are
/// loading.
/// </summary>
public sealed class DirectorController : BaseDirector
{
    public enum ActionEventType
    {
        /// <summary>
        /// Loads an object. Arguments: the object's ID, the template, the path of the parent node in "PlayActor", and optionally a set of animation
        /// states.
        /// </summary>
        LOAD_THINGS = 0,
        /// <summary>Plays an animation. Arguments: the object's ID and the animation state.</summary>
        PLAY_ANIMATION = 1,
        /// <summary>Hides or shows an object. Arguments: the object's ID, 0 to hide or 1 to show, and optionally a child node.</summary>
        HIDE_OR_SHOW = 2,
        /// <summary>Plays an effect. Arguments: the effect's ID, and the ID of the object on which it plays.</summary>
        PLAY_EFFECT_ID = 3,
        PLAY_SOUND = 4,
    }

    readonly record struct AnimNode(Animator? p_anim, Node? p_go);

    const string Rig = "CameraMan", Stage = "PlayActor/", Hide = "0";

    readonly Dictionary<string, AnimNode> m_allGos = [];
    readonly List<DirectedState.ActionEvent> m_waitings = [];
    readonly List<object?> m_loadObjs = [];
    Camera? m_camera;
    Action? m_finCall;

    protected override bool IsPaused => m_waitings.Count > 0;

    public void Play(Action? finCall)
    {
        m_finCall = finCall;
        start();
    }

    void start()
    {
        m_camera = CameraManager.Instance.GetWorldCamera();
        if (m_camera is { Node: var eye } && Node.Find(Rig) is { } rig)
        {
            eye.SetParent(rig, keepWorldPose: false);
            (eye.LocalPosition, eye.LocalRotation, eye.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        }
        Node.Add<QorPlayAnimtion>().SetDefaultFinCall(m_finCall);
        Begin<DirectorActor>();
    }

    protected override void procOnEventStart(DirectedState.ActionEvent due)
    {
        LoggerHelper.Debug($"cut-scene {Node.Name}: {due.action} {string.Join(',', due.args)}");
        var (first, second) = (Argument(due, 0), Argument(due, 1));
        switch ((ActionEventType)due.action)
        {
            case ActionEventType.LOAD_THINGS: Load(due); break;
            case ActionEventType.PLAY_ANIMATION when getGoById(first) is { p_go: { } figure } actor:
                figure.Active = true;
                actor.p_anim?.Play(second);
                break;
            case ActionEventType.HIDE_OR_SHOW when getGoById(first).p_go is { } figure:
                var childName = Argument(due, 2);
                (childName.Length == 0 ? figure : figure.Find(childName))?.Active = second != Hide;
                break;
            case ActionEventType.PLAY_EFFECT_ID when getGoById(second).p_go is { } figure && int.TryParse(first, CultureInfo.InvariantCulture, out var effect):
                EffectManager.Instance.createEffectByNode(effect, figure, figure.WorldAngles)?.play();
                break;
            case ActionEventType.PLAY_SOUND: PlaySound(first); break;
        }
    }

    AnimNode getGoById(string id) => m_allGos.GetValueOrDefault(id);

    static string Argument(DirectedState.ActionEvent due, int index) => due.args.ElementAtOrDefault(index) ?? "";

    void Load(DirectedState.ActionEvent due)
    {
        m_waitings.Add(due);
        string[] names = [.. new[] { Argument(due, 1), Argument(due, 3) }.Where(static name => name.Length > 0)];
        ModelAssets.Load(names, (template, states) =>
        {
            if (IsDestroyed)
            {
                GameInterface.sceneAssetMgr!.release(template);
                GameInterface.sceneAssetMgr.release(states);
                return;
            }
            m_loadObjs.AddRange([template, states]);
            m_waitings.Remove(due);
            if (template is not null) Place(due, template, states);
            else LoggerHelper.Error($"cut-scene {Node.Name}: there is no {names.FirstOrDefault()}");
        });
    }

    /// <summary>Places a loaded object in the cut-scene. An object with its own animation states stays hidden until it plays one.</summary>
    void Place(DirectedState.ActionEvent due, Template template, StateSet? states)
    {
        var made = template.Create(Node.Find(Stage + Argument(due, 2)) ?? Node);
        UtilsGame.SetObjectLayer(Layer.Character, made, onlySetObjLayer: false);
        made.Name = Path.GetFileNameWithoutExtension(Argument(due, 1));
        (made.LocalPosition, made.LocalRotation, made.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        var animator = made.GetAll<Animator>().FirstOrDefault();
        if (states is not null)
        {
            animator?.States = states;
            made.Active = false;
        }
        m_allGos[Argument(due, 0)] = new AnimNode(animator, made);
    }

    protected override void onDestroyed() => stop();

    /// <summary>Ends the cut-scene and releases its assets. The camera keeps its last pose.</summary>
    public void stop()
    {
        if (m_camera.Exists()) m_camera.Node.SetParent(null, keepWorldPose: true);
        foreach (var asset in m_loadObjs) GameInterface.sceneAssetMgr?.release(asset);
        m_loadObjs.Clear();
    }
}
