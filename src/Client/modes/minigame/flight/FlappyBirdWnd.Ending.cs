/*
 * A collision ends the flight and starts a fixed chain of states: Hit, Down after Pause seconds,
 * Die when the drop has used up its time, and End with the result. The step list times the pauses
 * and sprite changes, while OnUpdate advances the drop itself for as long as the state is Down.
 */
namespace Client;

// Shows the end of a game: the bird hits a pole and falls to the ground.
public sealed partial class FlappyBirdWnd
{
    const float PLAYERBOTTOMPOS = -228, PLAYERDOWNVEL = 300, FlashInterval = 0.1f, Pause = 0.3f, ResultDuration = 0.6f;

    static readonly string[] hitSprites = ["beiji2", "beiji3", "beiji4"];
    static readonly float[] dustHeights = [-15, -3, 10];

    float dropDuration, elapsedDropTime;

    void OnColliderPlay(Node obstacle)
    {
        // The first collision clears m_gamestart, so further contacts during the fall cannot start
        // the ending again.
        if (!m_gamestart) return;
        m_gamestart = false;
        foreach (var barrier in BarrierGrid.GetAll<BarrierCell>()) barrier.StopMove();
        GameOverFunc();
    }

    void GameOverFunc()
    {
        // Drops the pending Spawn step, so no new poles appear.
        steps.Clear();
        SoundManager.Instance.playUIEffectSound("UI_game_beji.mp3");
        ChangeState(State.Hit);
        Play(hitSp.Node, hitSprites, spark => hitSp.SpriteName = spark);
        steps.After(Pause, BeginDrop);
    }

    /// <summary>
    /// The drop takes the time that the distance needs at PLAYERDOWNVEL: from Y 72 it is (72 + 228)
    /// / 300 = 1 second.
    /// </summary>
    void BeginDrop()
    {
        ChangeState(State.Down);
        (dropDuration, elapsedDropTime) = ((PlayerGo.Node.LocalPosition.Y - PLAYERBOTTOMPOS) / PLAYERDOWNVEL, 0);
    }

    void Drop(float passed)
    {
        if (elapsedDropTime > dropDuration)
        {
            Die();
            return;
        }
        elapsedDropTime += passed;
        var position = PlayerGo.Node.LocalPosition;
        // Starts from the current position, not from where the drop began, so the bird covers a
        // growing share of the remaining distance and lands at a share of 1.
        PlayerGo.Node.LocalPosition = Vector3.Lerp(position, new Vector3(position.X, PLAYERBOTTOMPOS, 0), Math.Clamp(elapsedDropTime / dropDuration, 0, 1));
    }

    void Die()
    {
        ChangeState(State.Die);
        Play(dieSp, dustHeights, height => dieSp.LocalPosition = new Vector3(0, height, 0));
        steps.After(Pause, () =>
        {
            ChangeState(State.End);
            steps.Clear();
            // Hidden directly, because clearing the list can drop the step with which Play hides
            // this node.
            dieSp.Active = false;
            GameoverNode.Active = true;
            resultLb.Text = Text("FLAYYPBIRDGOLD_STR", m_grade);
            // An empty step that only keeps the list waiting, which makes ClickPlayer ignore taps
            // for 0.6 seconds.
            steps.After(ResultDuration, static () => { });
        });
    }

    /// <summary>Shows the node, calls "show" for each moment at intervals of FlashInterval seconds, and then hides the node.</summary>
    void Play<T>(Node node, T[] moments, Action<T> show)
    {
        node.Active = true;
        foreach (var (i, moment) in moments.Index()) steps.After(i * FlashInterval, () => show(moment));
        steps.After(moments.Length * FlashInterval, () => node.Active = false);
    }
}
