/*
 * Sends one clone of the template from each start position to the fighter and removes it on
 * arrival. BattleCommandFlyUI lists the running flights. Each BattleCommandFlyToTarget attaches a
 * particle trail, moves its node with a tween and reports the end through OnFlyEndCall, which
 * leads back to OnFlyEnd.
 */
namespace Client;

/// <summary>Sends trails of light from positions on the screen to a fighter. Only scripts use this.</summary>
public sealed class BattleCommandFlyUI : WoxComponent
{
    readonly List<BattleCommandFlyToTarget> m_flytotargets = [];

    public void FlyToTarget(BattleBaseController target, List<Vector3> worldpos)
    {
        var template = Node.Child("flytotargetGo");
        template.Active = false;
        foreach (var from in worldpos)
        {
            var flight = template.Clone(Node).GetOrAdd<BattleCommandFlyToTarget>();
            flight.OnFlyEndCall = OnFlyEnd;
            flight.Node.Active = true;
            m_flytotargets.Add(flight);
            flight.FlyToTarget(from, target);
        }
    }

    public void OnFlyEnd(Node node)
    {
        // Destroys the node only if its flight was still listed, so a second report for the same
        // node does nothing.
        if (m_flytotargets.RemoveAll(flight => flight.Node == node) > 0) node.Destroy();
    }
}

/// <summary>A trail of light that flies to a fighter. Its colour depends on the fighter's position in the team.</summary>
public sealed class BattleCommandFlyToTarget : WoxComponent
{
    const float Duration = 0.6f;

    public Action<Node>? OnFlyEndCall;

    int m_flyEffectKey;

    public void FlyToTarget(Vector3 formpos, BattleBaseController target)
    {
        // The field holds one key, so an earlier trail must go before its key is overwritten.
        RemoveTrail();
        var position = target.p_data.getValueInt32(AttrKeyDefine.ATTR_LOCATION_INDEX);
        m_flyEffectKey = UIParticleEffectManager.Instance.addUIParticleFX("BattleUI", "", $"BattleUI_UnitCell_Effect_Trail_{position}", Node, 0);
        // Prefers the model's damage point, then the creature's location, and uses the zero vector
        // if there is no creature.
        var to = target.p_creature?.p_Model?.p_DmgPos?.Position ?? target.p_creature?.getLocation() ?? default;
        var space = Node.Parent!;
        UIUtils.addpositionTween(Node, 0, 0, TweenMethod.EaseIn, Duration, space.ToLocal(formpos), space.ToLocal(GameUtils.ChangePosFormWorldToUI(to)), ignoreTimeScale: false)
            .SetFinished(() => OnFlyEndCall?.Invoke(Node));
    }

    void RemoveTrail()
    {
        if (m_flyEffectKey != 0) UIParticleEffectManager.Instance.removeFXByKey(m_flyEffectKey);
        m_flyEffectKey = 0;
    }

    protected override void onDestroyed() => RemoveTrail();
}
