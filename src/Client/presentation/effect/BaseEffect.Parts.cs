namespace Client;

/// <summary>The original position and scale of an effect's ray, which are restored when the ray starts again.</summary>
public sealed class EffectBackUp
{
    public Vector3 point;
    public Vector3 raser_start_point;
    public float scale;
}

// Handles the parts of an effect that are controlled by code: rays that grow towards a target, parts for different levels, and parts that face the
// camera.
public sealed partial class BaseEffect
{
    const int RayDisplayType = 2, LevelsDisplayType = 3;
    const float m_totalLineTime = 0.8f;
    /// <summary>The ray's time advances by this value in each frame, regardless of how long the frame really takes.</summary>
    const float RayStepSeconds = 0.0666f;

    Node? m_raser;
    Node? m_raser_point;
    EffectBackUp? m_effectBackUp;
    bool m_ishadtarget;
    Node? m_targetpos;
    float m_startLineTime;
    Node? m_level_point;
    int m_level = 1;
    Node? m_billboard;
    float m_billboradwidth;

    /// <summary>Whether the effect is attached to the model's root, at its feet.</summary>
    public bool IsOnGround => m_configItem is { bone_name: "0" };

    /// <summary>Sets the node that the effect's ray grows towards.</summary>
    public void setTargetPos(Node? target)
    {
        m_targetpos = target;
        m_startLineTime = 0;
        m_ishadtarget = target is not null;
    }

    /// <summary>Some effects have a part for each level. Shows the parts up to the given level, and hides the others.</summary>
    public void UpdateShowLevel(int level)
    {
        if (GetEffectDisplayType() != LevelsDisplayType) return;
        m_level = level;
        if (state == EffectDefine.RUNNING) ShowLevel();
    }

    void FindParts(Node effect)
    {
        if (GetEffectDisplayType() == RayDisplayType)
        {
            m_raser_point = UtilsGame.GetChild(effect, EffectDefine.UIEFFECT_CODE_LASER_POINT);
            m_raser = UtilsGame.GetChild(effect, EffectDefine.UIEFFECT_CODE_LASER);
            m_effectBackUp = new EffectBackUp
            {
                point = m_raser_point?.LocalPosition ?? Vector3.Zero,
                raser_start_point = m_raser_point?.Position ?? Vector3.Zero,
                scale = m_raser?.LocalScale.Z ?? 1,
            };
        }
        if (GetEffectDisplayType() == LevelsDisplayType) m_level_point = UtilsGame.GetChild(effect, EffectDefine.UIEFFECT_SHOW_LEVEL);
        m_billboard = UtilsGame.GetChild(effect, EffectDefine.EFFECT_BILLBOARD);
        if (m_billboard is null || m_billboard.Get<Billboard>() is not null) return;
        m_billboard.Add<Billboard>();
        if (UtilsGame.GetChild(m_billboard, EffectDefine.EFFECT_BILLBOARD_POINT) is { } point) point.LocalPosition += new Vector3(0, 0, m_billboradwidth);
    }

    void ShowLevel()
    {
        if (GetEffectDisplayType() != LevelsDisplayType || !m_level_point.Exists()) return;
        for (var i = 1; i <= m_level_point.Children.Count; i++)
        {
            if (m_level_point.Find(i.ToString(CultureInfo.InvariantCulture)) is { } level) level.Active = m_level >= i;
        }
    }

    /// <summary>Restarts the ray at the effect's current position, which may have changed since the ray was last used.</summary>
    void StartRay()
    {
        if (m_effectBackUp is null || !m_raser_point.Exists()) return;
        m_raser_point.LocalPosition = m_effectBackUp.point;
        m_effectBackUp.raser_start_point = m_raser_point.Position;
        m_startLineTime = 0;
    }

    void GrowLaser()
    {
        if (!m_ishadtarget || !m_targetpos.Exists() || m_effectBackUp is null) return;
        m_startLineTime += RayStepSeconds;
        if (m_startLineTime >= m_totalLineTime) return;
        var share = m_startLineTime / m_totalLineTime;
        m_raser_point?.Position = Vector3.Lerp(m_effectBackUp.raser_start_point, m_targetpos.Position, share);
        if (!m_raser.Exists() || m_raser.GetAll<MeshView>() is not [{ Mesh.Bounds.Size.Z: > 0 and var length }, ..]) return;
        m_raser.LocalScale = m_raser.LocalScale with { Z = share * Vector3.Distance(p_effect!.Position, m_targetpos.Position) / length };
    }
}
