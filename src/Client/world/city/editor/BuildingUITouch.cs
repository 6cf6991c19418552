namespace Client;

/// <summary>
/// Handles touches in the town. If a touch hits the selected building, that building receives it, even if other objects are in front of it.
/// </summary>
public sealed class BuildingUITouch : BaseMapDrag
{
    const float MinFieldOfView = 20, MaxFieldOfView = 60;

    static readonly uint first = Layers.Mask(Layer.Zombie), then = Layers.Mask(Layer.Default, Layer.Building, Layer.SceneRefraction);

    /// <summary>Whether the touch began at a point where the scene has no touchable object.</summary>
    bool m_uiClick;

    static BuildingCityManager City => BuildingCityManager.Instance;

    public override float CheckFieldOfView(float fov) => Math.Clamp(fov, MinFieldOfView, MaxFieldOfView);

    /// <summary>Whether the current drag moves a building or paints a floor, instead of moving the camera.</summary>
    public override bool getIsLocked() => !City.GetIsCanTouchMove(m_clickGo, m_touchScreenPos);
    public override void DoWhenLocked() => City.CheckAndDoMoveToEdge(m_touchScreenPos);

    public void OnCityJoin() => initDrag();

    public override void setCameraFromOut(Vector3 pos, Vector3 localengles)
    {
        base.setCameraFromOut(pos, localengles);
        stopMove();
        City.onTouchMove(m_touchScreenPos, m_clickGo);
    }

    protected override void onInit()
    {
        base.onInit();
        m_startByMultiPoint = true;
    }

    protected override void initDrag()
    {
        base.initDrag();
        LoadMapBounds();
        p_multiTouch = true;
    }

    protected override void onTouchBegin()
    {
        base.onTouchBegin();
        City.onTouchBegin(m_touchScreenPos, m_clickGo);
    }

    protected override void onTouchMove() => City.onTouchMove(m_touchScreenPos, m_clickGo);

    protected override void onTouchEnd()
    {
        base.onTouchEnd();
        City.onTouchEnd();
    }

    protected override void onClickCollider(Node go) => City.onClickCollider(go);

    protected override void OnCheckClickGo()
    {
        (m_clickGo, m_uiClick) = (null, false);
        checkClickGo();
        if (m_clickGo is not null) return;
        (m_clickGo, m_uiClick) = (Node, true);
    }

    void checkClickGo()
    {
        if (m_worldCamera is null) return;
        var (ray, reach) = (m_worldCamera.View.RayThrough(m_touchScreenPos), m_worldCamera.Far - m_worldCamera.Near);
        var colliders = World.Service<Colliders>();
        var (guests, standing) = (colliders.Hits(ray, reach, first), colliders.Hits(ray, reach, then));
        var chosen = guests.Concat(standing).Where(static each => City.GetIsTouhChooseBuilding(each.Node)).Select(static each => (RayHit?)each).FirstOrDefault();
        if ((chosen ?? Meant(guests) ?? Meant(standing)) is not { } hit) return;
        onTouchCollider(hit.Collider);
        m_clickGo = hit.Node;

        // Returns the object that the player probably meant to touch. If the touch hits no visible mesh, but the colliders around several objects,
        // returns the object with the smallest collider.
        RayHit? Meant(IEnumerable<RayHit> hits) =>
            RayHit.FindTouched(hits.Where(static each => City.GetIsCanTouchGo(each.Node)), ray, static box => Room(box.Bounds.Size));
    }

    static float Room(Vector3 size) => size.X * size.Y * size.Z;
}
