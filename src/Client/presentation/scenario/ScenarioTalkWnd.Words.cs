using System.Text.RegularExpressions;
using static Shared.ScenarioTalkDefine;

namespace Client;

// Shows a line of dialogue letter by letter. Long lines are split into several parts.
public sealed partial class ScenarioTalkWnd
{
    const string PlayerNamePlaceholder = "{player_name}", SpeakerNameTag = "talkname";

    [Node("node/Con")] Node m_con;
    [Node("node/Con/nameSp")] Node m_nameSp;
    [Node("node/Con/NameLb")] UILabel m_nameLb;
    [Node("node/Con/ContentLb")] UILabel m_contentLb;
    [Node("node/Con/ContentLb")] Typewriter m_contentWriter;
    [Node("node/Con/clickNode")] Node m_clickNode;
    [Node("node/mindNode")] Node m_mindNode;
    [Node("node/mindNode/mindLb")] UILabel m_mindLb;
    [Node("node/mindNode/mindLb")] Typewriter m_mindWriter;

    string[] m_contentArr = [];
    int m_nextIndex;

    bool m_isHasNextLb => m_nextIndex < m_contentArr.Length;

    bool IsTyping => m_mindNode.Active && m_mindWriter.IsTyping || m_con.Active && m_contentWriter.IsTyping;

    void EndTyping()
    {
        m_mindWriter.Complete();
        m_contentWriter.Complete();
    }

    void setTalkContent(talk_show_configItem line, string name)
    {
        m_mindNode.Active = line.who_say == (int)TalkOpenType.ASIDE;
        m_con.Active = !m_mindNode.Active;
        m_clickNode.Active = true;
        SetName(name, line.who_say == (int)TalkOpenType.RIGHT);
        (m_contentArr, m_nextIndex) = (PieceSeparator().Split(DialogueText(line.word)), 0);
        setLabelNextContent();
    }

    void SetName(string name, bool isRight)
    {
        m_nameLb.Text = name;
        m_nameSp.Active = name.Length > 0;
        foreach (var part in (Node[])[m_nameSp, m_nameLb.Node])
            part.LocalPosition = part.LocalPosition with { X = MathF.Abs(part.LocalPosition.X) * (isRight ? 1 : -1) };
    }

    void setLabelNextContent()
    {
        var piece = m_contentArr[m_nextIndex++].Replace(PlayerNamePlaceholder, PlayerNameText, StringComparison.Ordinal);
        piece = Placeholder().Replace(piece, static match => NameInText(match) ?? match.Value);
        m_talkVoList.Add(new TalkVo(m_nameLb.Text, piece, m_talkproto is { } line ? FaceOfSpeaker(line) : ""));
        var (label, writer) = m_mindNode.Active ? (m_mindLb, m_mindWriter) : (m_contentLb, m_contentWriter);
        label.Text = piece;
        writer.Restart();
    }

    internal static string PlayerNameText => MainCharManager.Instance.getAttrValue(AttrKeyDefine.ATTR_NAME)?.ToString() ?? "";

    /// <summary>
    /// Returns the name that replaces a placeholder in the text. For example, {talkname_1_50101} is replaced with the name of a hero, and
    /// {talkname_2_101001} with that of a monster.
    /// </summary>
    static string? NameInText(Match match) => match.Value[1..^1].Split('_') is [SpeakerNameTag, var type, var id]
        && int.TryParse(type, CultureInfo.InvariantCulture, out var table) && int.TryParse(id, CultureInfo.InvariantCulture, out var row) ? getTalkNameStr(table, row, "") : null;

    [GeneratedRegex("@#", RegexOptions.IgnoreCase)]
    private static partial Regex PieceSeparator();

    [GeneratedRegex(@"\{\w+\}")]
    private static partial Regex Placeholder();
}
