namespace Client;

/// <summary>The team's marker on a map of sites. Starting a new move cancels the current one.</summary>
[Template("Explore/ExploreEnterSectionWnd", "infonode/curpos")]
public sealed partial class SiteMarker : StepTween
{
    const float WalkTime = 0.6f, EffectTime = 0.8f;
    const float TRANSFER_ROW_EFFECT_TIME = 0.3f;

    [Node("rowaction/rowsp")] Node m_rowSp;
    [Node("rowaction/effectsp")] UIEffect m_effect;

    Vector3 m_currentrowPos, m_targetrowPos;
    bool isWalking;
    Action? end;

    public void Show(BaseData leader) =>
        m_rowSp.Get<UISprite>()!.SpriteName = "whole_" + model_config.Instance.FindById(HeroUtil.getHeroResId(leader))?.role_path;

    public void StandAt(Vector3 position) => Node.LocalPosition = position;

    public void Walk(Vector3 destination, Action arrived)
    {
        m_currentrowPos = Node.LocalPosition;
        m_targetrowPos = destination;
        isWalking = true;
        m_rowSp.Active = true;
        Start(arrived);
    }

    /// <summary>Hides the marker in a flash of light.</summary>
    public void Vanish(Action completed)
    {
        isWalking = m_rowSp.Active = false;
        m_effect.play();
        Start(completed);
    }

    /// <summary>Shows the marker again in a flash of light, at its new position.</summary>
    public void Appear(Action there)
    {
        isWalking = false;
        m_effect.playEnd();
        m_effect.play();
        DelayCall(TRANSFER_ROW_EFFECT_TIME, () => m_rowSp.Active = true);
        Start(() =>
        {
            StopEffect();
            there();
        });
    }

    public void StopEffect() => m_effect.playEnd();

    protected override void Advance()
    {
        if (m_movetime > (isWalking ? WalkTime : EffectTime)) Finish();
        else if (isWalking) StandAt(Vector3.Lerp(m_currentrowPos, m_targetrowPos, m_movetime / WalkTime));
    }

    void Start(Action finished)
    {
        end = finished;
        Begin();
    }

    void Finish()
    {
        m_isplaying = false;
        // Calls back last, since the callback may start the next move.
        end!();
    }
}
