using System.Text.RegularExpressions;

namespace Client;

/// <summary>
/// A notice with texts and small resource icons in a row. It rises, stays for a while and fades. A long notice stays longer, so that slow readers can
/// finish it. During this extra time, the notice fades as soon as the player presses something.
/// </summary>
[Template("FlyTip/SysgoNewTips")]
public sealed partial class FlyWordLabel : WoxComponent
{
    const int Gap = 10;
    const int Padding = 40;
    /// <summary>As a fraction of the animation's length.</summary>
    const float FadeStart = 0.88f;

    [Node("actionnode/infonode/pos")] Node m_posform;
    [Node("actionnode/infonode/infoLb")] UILabel m_labelgo;
    [Node("actionnode/infonode/ressp")] UISprite m_resspgo;
    [Node("actionnode/bg/errorSp")] UISprite m_tipsSp;
    [Node("actionnode/bg/plateSp")] UISprite plate;

    int m_posX;
    int height;
    Action? m_finishCall;
    Animator? animator;
    double readUntil;

    public string m_content { get; private set; } = "";

    public int Height => plate.Height;

    /// <summary>Matches a resource ID in angle brackets, which is replaced by the resource's icon.</summary>
    [GeneratedRegex("<([0-9]+)>")]
    private static partial Regex IconTag { get; }

    public void SetOnFinished(Action? finishcall) => m_finishCall = finishcall;

    public void setString(string textinfo)
    {
        (m_content, readUntil) = (textinfo, World.Clock.RealTime + ReadingTime.Of(textinfo));
        initStr();
    }

    protected override void onCreated()
    {
        animator = Node.Get<Animator>();
        World.Ui.Touch.AnyPress += EndPause;
        AtEnd(() => World.Ui.Touch.AnyPress -= EndPause);
    }

    void PauseUntilRead(float progress)
    {
        if (progress >= FadeStart && animator is not null) animator.Speed = World.Clock.RealTime < readUntil ? 0 : 1;
    }

    void EndPause(Node? touched, bool isDown)
    {
        if (isDown && animator is { Speed: 0 }) readUntil = 0;
    }

    void initStr()
    {
        m_posX = 0;
        initStringUI();
        FitPanel();
        Node.GetOrAdd<QorPlayAnimtion>().Play("SysgoNewTips", onPlayEnd, PauseUntilRead, AnimatorMode.Unscaled, true, false, false, true, false);
    }

    void initStringUI()
    {
        // Splits the notice into texts and resource IDs. They alternate, and the first part is a text.
        var parts = IconTag.Split(m_content);
        var text = parts[0];
        for (var i = 1; i < parts.Length; i += 2)
        {
            if (res_type_proto.Instance.Find(parts[i]) is not { } resource)
            {
                text += $"<{parts[i]}>{parts[i + 1]}";
                continue;
            }
            createLabel(text);
            createResSp(resource.Number);
            text = parts[i + 1];
        }
        createLabel(text);
    }

    void createLabel(string contents)
    {
        if (contents.Length == 0) return;
        var label = Copy(m_labelgo);
        label.Text = contents;
        Place(label);
    }

    void createResSp(int resId)
    {
        var icon = Copy(m_resspgo);
        icon.SpriteName = ItemUtil.getSmallIconPath(resId);
        Place(icon);
    }

    T Copy<T>(T part) where T : UIWidget
    {
        var copy = part.Node.Clone(m_posform);
        copy.Active = true;
        return copy.Get<T>()!;
    }

    void Place(UIWidget part)
    {
        part.Pivot = Pivot.Left;
        part.Node.LocalPosition = new Vector3(m_posX, 0, 0);
        m_posX += part.Width;
        height = Math.Max(height, part.Height);
    }

    void FitPanel()
    {
        var left = Gap + m_tipsSp.Width;
        var start = (left - m_posX) * 0.5f;
        m_posform.LocalPosition = new Vector3(start, 0, 0);
        m_tipsSp.Node.LocalPosition = m_tipsSp.Node.LocalPosition with { X = start - Gap };
        plate.SetSize(m_posX + left + 2 * Padding, Math.Max(plate.Height, height + Padding));
    }

    void onPlayEnd() => m_finishCall?.Invoke();
}
