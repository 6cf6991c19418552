using System.Collections;
using static Shared.ScenarioTalkDefine;

namespace Client;

// The scenery of a dialogue: images, 3D scenes and title cards. Eyelids can also open and close over the whole screen.
public sealed partial class ScenarioTalkWnd
{
    const string BlackCode = "2", BlackPicture = "black_bg";
    const float PictureChangeDelay = 1, EmptyLineSeconds = 1.1f, EyesClosedDelay = 1.14f;
    /// <summary>The position of the talk's 3D scene, far away from the current scene.</summary>
    static readonly Vector3 ScenePos = new(1000, 1000, 1000);

    [Node("node/bgTexture")] UITexture m_bgTexture;
    [Node("node/TitleNode")] Node m_titleNode;
    [Node("node/TitleNode/Label")] UILabel m_titleLb;
    [Node("node/EyeNode")] Node m_eyeNode;

    SelfLoadTexTure m_bgLoader = null!;
    QorPlayAnimtion m_player = null!;
    string m_lastbgpic = "";
    BaseScene? m_3DChangeScene;
    RenderTarget? m_rdTxture;
    /// <summary>
    /// Increases with every line of the dialogue. Delayed actions remember the value at their start, and do nothing if the value has changed since.
    /// </summary>
    int m_lineNumber;
    /// <summary>Whether an animation is playing. Taps are ignored until it ends, and then the talk continues by itself.</summary>
    bool m_isShowing;

    void InitScene()
    {
        m_bgLoader = m_bgTexture.Node.Add<SelfLoadTexTure>();
        m_player = m_node.Add<QorPlayAnimtion>();
        m_player.setAnimatorEnable(false);
    }

    void EndLine()
    {
        m_lineNumber++;
        EndTyping();
        (m_contentArr, m_isShowing) = ([], false);
        m_titleNode.Active = m_eyeNode.Active = false;
    }

    public void ShowBgPic(string name)
    {
        if (name is not ("" or None or KeepCurrent or BlackCode)) m_lastbgpic = name;
        var picture = !HasValue(name) ? "" : name == BlackCode ? BlackPicture : m_lastbgpic;
        var isLiving = name == KeepCurrent && picture.Length == 0 && m_rdTxture is not null;
        m_bgTexture.Node.Active = picture.Length > 0 || isLiving;
        // Keeps the background image if the next line has the same one, since loading it again would make it flicker.
        if (picture.Length > 0 && m_bgLoader.LoadedPath == PathManager.Instance.getTalkBgMat(picture)) return;
        m_bgLoader.ReleaseTex();
        if (isLiving) m_bgTexture.Source = m_rdTxture;
        else if (picture.Length > 0) LoadPicture(picture);
    }

    void LoadPicture(string name) => m_bgLoader.LoadTeatureMat(PathManager.Instance.getTalkBgMat(name), null);

    void ChangeScene(talk_show_configItem line)
    {
        m_mindNode.Active = m_con.Active = false;
        Play("ScenarioTalkWnd_change", null);
        RunAfterDelay(PictureChangeDelay, () => ShowBgPic(line.bg_tex_name));
    }

    void ShowTitle(talk_show_configItem line)
    {
        m_mindNode.Active = m_con.Active = false;
        m_titleNode.Active = true;
        m_titleLb.Text = DialogueText(line.word);
        Play("TitleNode", m_titleNode);
    }

    void PlayEyeEffect(talk_show_configItem line)
    {
        m_mindNode.Active = m_con.Active = false;
        if (line.bg_effect.Length > 0)
        {
            if (int.TryParse(line.bg_effect, CultureInfo.InvariantCulture, out var effect)) PlayTalkEffect((TalkEffectType)effect);
            return;
        }
        m_isShowing = true;
        RunAfterDelay(EmptyLineSeconds, ContinueTalk);
    }

    void PlayTalkEffect(TalkEffectType effect)
    {
        if (effect is not (TalkEffectType.OpenEye or TalkEffectType.CloseEye)) return;
        m_eyeNode.Active = true;
        if (effect == TalkEffectType.CloseEye) RunAfterDelay(EyesClosedDelay, () => LoadPicture(BlackPicture));
        Play(effect == TalkEffectType.OpenEye ? "EyeNode" : "EyeNode_biyan", m_eyeNode);
    }

    void Play(string state, Node? shown)
    {
        var turn = m_lineNumber;
        m_isShowing = true;
        m_player.PlayAndReset(state, () =>
        {
            m_player.setAnimatorEnable(false);
            if (turn != m_lineNumber) return;
            shown?.Active = false;
            ContinueTalk();
        });
    }

    void ContinueTalk()
    {
        m_isShowing = false;
        Advance();
    }

    /// <summary>
    /// Runs an action after a delay, unless the talk has moved on to the next line. Counts unscaled time, because the battle may be paused.
    /// </summary>
    void RunAfterDelay(float seconds, Action action)
    {
        StartCoroutine(Wait(m_lineNumber));

        IEnumerator Wait(int turn)
        {
            for (var left = seconds; left > 0; left -= World.Clock.UnscaledDelta) yield return null;
            if (turn == m_lineNumber) action();
        }
    }

    void Show3DScene(talk_show_configItem line)
    {
        m_bgLoader.ReleaseTex();
        Leave3DScene();
        m_bgTexture.Node.Active = true;
        if (m_rdTxture is null)
        {
            var (width, height) = UIUtils.GetRenderTextureSize(m_bgTexture.Width, m_bgTexture.Height);
            m_rdTxture = new RenderTarget(width, height);
        }
        m_bgTexture.Source = m_rdTxture;
        _ = int.TryParse(line.bg_tex_name, CultureInfo.InvariantCulture, out var sceneId);
        var scene = m_3DChangeScene = new BaseScene(sceneId);
        scene.showScene(() => On3DSceneCreateEnd(scene), null, false);
    }

    void On3DSceneCreateEnd(BaseScene scene)
    {
        if (scene != m_3DChangeScene) return;
        if (scene.p_rootGo is not { } root) return;
        root.LocalPosition = ScenePos;
        scene.p_templateGo?.LocalPosition = ScenePos;
        (root.Find("CameraPos")?.Get<Camera>() ?? MakeCamera(root, scene.m_mapDetail)).Target = m_rdTxture;
        scene.pushRender();
    }

    /// <summary>Creates a camera with the map's usual view, since most scenes have no camera for talks.</summary>
    static Camera MakeCamera(Node root, MapSceneSettings? map)
    {
        var camera = new Node("CameraPos", root).Add<Camera>();
        if (map is null) return camera;
        camera.Node.LocalPosition = map.CameraPos;
        camera.Node.LocalAngles = map.CameraRotation;
        camera.FieldOfView = map.FiledOfView;
        return camera;
    }

    void Leave3DScene()
    {
        m_3DChangeScene?.Destroy();
        m_3DChangeScene = null;
    }

    protected override void onDestroyed()
    {
        Leave3DScene();
        if (m_rdTxture is not null) World.Service<Graphics>().Drop(m_rdTxture);
        m_rdTxture = null;
    }
}
