using System.Text.RegularExpressions;

namespace Client;

public sealed partial class ScenarioOptionWnd : BaseWnd
{
    const int height = 120, Spread = 82;

    [Argument] talk_show_configItem? m_talkItem;
    [Node("optionPos")] Node m_OptionPos;
    [Node("optionPos/optionCell")] Node m_cellPrefab;

    readonly List<ScenarioOptionCell> cells = [];

    /// <summary>The question in the dialogue must stay readable.</summary>
    internal override bool HasBrightBackground => true;

    protected override void initWnd()
    {
        foreach (var cell in cells) cell.Node.Destroy();
        cells.Clear();
        if (m_talkItem is null || option_show_config.Instance.FindById(m_talkItem.option_id) is not { } choice)
        {
            EndTalk();
            return;
        }
        var texts = QuotedText().Matches(scenario_localization.Instance.Find(choice.options)?.word ?? "");
        var count = choice.next_talk_ids.Count;
        for (var i = 0; i < count; i++)
        {
            var cell = m_cellPrefab.Clone().Add<ScenarioOptionCell>();
            cell.Node.Active = true;
            cell.Node.LocalPosition = new(0, (count - 1) * Spread / 2 - i * height, 0);
            cell.SetData(i, i < texts.Count ? texts[i].Value : "", choice.next_talk_ids[i]);
            cells.Add(cell);
        }
    }

    /// <summary>Ends the talk, because a question without answers would block the player.</summary>
    void EndTalk()
    {
        LoggerHelper.Error($"The talk {m_talkItem?.id} needs the choices {m_talkItem?.option_id}, which do not exist");
        Hide();
        PopWindowManager.Instance.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
    }

    [GeneratedRegex("\"[^\"]*\"")]
    private static partial Regex QuotedText();
}
