namespace Client;

public static partial class GameInterface
{
    public static AutoSetManager? autoSetMgr;
}

/// <summary>Fills labels with the text of the key that their template gives them.</summary>
public sealed class AutoSetManager : BaseManager<AutoSetManager>
{
    const int LabelComponent = 0;

    public AutoSetManager() => GameInterface.autoSetMgr = this;

    /// <summary>Fills the label of a template that names a key. Without the game's texts the key itself is shown.</summary>
    internal static void Fill(Node node, string key)
    {
        if (LanguageManager.AreTextsReady && Global.isSessionOpen) Instance.procUILabel(node, AutoSet.GameText, key);
        else Show(node, key);
    }

    public void AwakeCall(Node node, int component, int action, string args)
    {
        if (component == LabelComponent) procUILabel(node, action, args);
    }

    /// <summary>A key without a text shows itself, so that somebody notices.</summary>
    public void procUILabel(Node node, int action, string args)
    {
        switch (action)
        {
            case AutoSet.GameText: Show(node, localization.Instance.Find(args)?.word ?? args); break;
            case AutoSet.ScenarioText: Show(node, scenario_localization.Instance.Find(args)?.word ?? args); break;
        }
    }

    /// <summary>On a label, or as the hint of a field.</summary>
    static void Show(Node node, string text)
    {
        node.Get<UIInput>()?.Placeholder = text;
        node.Get<UILabel>()?.Text = text;
    }
}
