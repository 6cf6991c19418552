using System.Text.RegularExpressions;
using System.Numerics;

namespace Client;

/// <summary>One notice on its plate: texts and small icons of resources in a row. It rises, stays a while and fades.</summary>
[Template("FlyTip/SysgoNewTips")]
public sealed partial class FlyWordLabel : WoxComponent
{
    const int Gap = 10;
    const int Padding = 40;

    [Node("actionnode/infonode/pos")] Node m_posform;
    [Node("actionnode/infonode/infoLb")] UILabel m_labelgo;
    [Node("actionnode/infonode/ressp")] UISprite m_resspgo;
    [Node("actionnode/bg/errorSp")] UISprite m_tipsSp;
    [Node("actionnode/bg/plateSp")] UISprite plate;

    int m_posX;
    int height;
    Action? m_finishCall;

    public string m_content { get; private set; } = "";

    /// <summary>The digits of a resource's id between angle brackets stand for its icon.</summary>
    [GeneratedRegex("<([0-9]+)>")]
    private static partial Regex IconMark { get; }

    public void SetOnFinished(Action? finishcall) => m_finishCall = finishcall;

    public void setString(string textinfo)
    {
        m_content = textinfo;
        initStr();
    }

    void initStr()
    {
        m_posX = 0;
        initStringUI();
        FitPlate();
        Node.GetOrAdd<QorPlayAnimtion>().Play("SysgoNewTips", onPlayEnd, null, AnimatorMode.Unscaled, true, false, false, true, false);
    }

    void initStringUI()
    {
        // Text, id, text, id, text
        var parts = IconMark.Split(m_content);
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

    /// <summary>The plate stands in the middle, and on it the sign together with the words.</summary>
    void FitPlate()
    {
        var left = Gap + m_tipsSp.Width;
        var start = (left - m_posX) * 0.5f;
        m_posform.LocalPosition = new Vector3(start, 0, 0);
        m_tipsSp.Node.LocalPosition = m_tipsSp.Node.LocalPosition with { X = start - Gap };
        plate.SetSize(m_posX + left + 2 * Padding, Math.Max(plate.Height, height + Padding));
    }

    void onPlayEnd() => m_finishCall?.Invoke();
}
