using System.Security.Cryptography;

namespace Client;

/// <summary>A decorative zombie that walks along a path, rests for a while and continues.</summary>
public sealed class CityZombie
{
    public enum State { INIT = 0, MOVE = 1, IDLEATTACK = 2, HURT = 3, DEAD = 4 }

    const string Path = "Prefabs/Item/MapLine/CampZoombiePrefab.prefab", PlaceOnPath = "Pos";
    const string Idle = "idle", Attack = "attack", Walk = "walk";

    // The names that battle models use for the actions idle, attack and walk.
    const string IdleOfFighter = "idle_normal", AttackOfFighter = "attack1_m", WalkOfFighter = "forward";

    const int Ways = 5, Walks = 2, Hundred = 100, IdlePercent = 80, ShortestRest = 4000, LongestRest = 12000;

    readonly int m_path, m_modelId;
    readonly string m_walkaction = $"{Walk}{RandomNumberGenerator.GetInt32(Walks) + 1}";
    BaseModel? m_model;
    ActionController? m_action;
    Template? m_template;
    Node? m_pathGo;
    QorPlayAnimtion? m_pathplay;
    int m_moveindex = RandomNumberGenerator.GetInt32(Ways), m_rest, m_rested;
    bool m_isdestroy;

    /// <param name="path">The number of the path, counted from 1.</param>
    public CityZombie(int path, int modelId) => (m_path, m_modelId) = (path, modelId);

    public State p_state { get; private set; } = State.INIT;
    /// <summary>The node that moves along the path, or null before the path has loaded.</summary>
    public Node? p_go => m_pathGo?.Find(PlaceOnPath);

    public void Create(Node? parent)
    {
        m_model = ModelCacheManager.Instance.loadFromCacheOrCreate(m_modelId, float.NaN, BaseModel.ModelType.BATTLE, 0, 0);
        m_model.asyncCreateModel(Begin);
        GameInterface.sceneAssetMgr!.getResourceInterface(Path, asset =>
        {
            if (m_isdestroy || asset is not Template template)
            {
                GameInterface.sceneAssetMgr!.release(asset);
                return;
            }
            m_template = template;
            m_pathGo = template.Create(parent);
            m_pathplay = m_pathGo.GetOrAdd<QorPlayAnimtion>();
            Begin();
        });
    }

    public void OnUpdate(int elapsed)
    {
        if (p_state != State.IDLEATTACK) return;
        m_rested += elapsed;
        if (m_rested <= m_rest) return;
        m_moveindex = m_moveindex % Ways + 1;
        Move();
    }

    public void ToDestroy()
    {
        m_isdestroy = true;
        ModelCacheManager.Instance.release(m_model);
        if (m_pathGo.Exists()) m_pathGo.Destroy();
        if (m_template is not null) GameInterface.sceneAssetMgr!.release(m_template);
        (m_model, m_action, m_pathGo, m_template) = (null, null, null, null);
    }

    /// <summary>Starts the zombie's walk once both its model and its path have loaded.</summary>
    void Begin()
    {
        if (m_isdestroy || p_state != State.INIT || m_pathGo is null || m_model is not { IsLoadingModel: false, p_ModelNode: { } node }) return;
        node.SetParent(p_go, keepWorldPose: false);
        m_action = m_model.FatchActionController();
        Move();
    }

    void Move()
    {
        p_state = State.MOVE;
        Act(m_walkaction, WalkOfFighter);
        m_pathplay!.PlayAndReset($"city_move_{m_path}_{m_moveindex}", Rest);
    }

    void Rest()
    {
        if (m_isdestroy) return;
        (p_state, m_rested, m_rest) = (State.IDLEATTACK, 0, RandomNumberGenerator.GetInt32(ShortestRest, LongestRest));
        if (RandomNumberGenerator.GetInt32(Hundred) > IdlePercent) Act(Attack, AttackOfFighter);
        else Act(Idle, IdleOfFighter);
    }

    void Act(string action, string otherwise) => m_action?.setAction(m_action.hasAction(action) ? action : otherwise, null, crossFade: true);
}
