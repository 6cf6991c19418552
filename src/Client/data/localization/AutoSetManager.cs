namespace Client;

public static partial class GameInterface
{
    public static AutoSetManager? autoSetMgr;
}

public sealed class AutoSetManager : BaseManager<AutoSetManager>
{
    const int LabelComponent = 0;

    public AutoSetManager() => GameInterface.autoSetMgr = this;

    /// <summary>
    /// Fills the label on a node with the text of a key that comes from a template. Until the game's texts are loaded, the label shows the key
    /// itself.
    /// </summary>
    internal static void FillLabel(Node node, string key)
    {
        if (LanguageManager.AreTextsReady && Global.isSessionOpen) Instance.procUILabel(node, AutoSet.GameText, key);
        else Show(node, key);
    }

    public void AwakeCall(Node node, int component, int action, string args)
    {
        if (component == LabelComponent) procUILabel(node, action, args);
    }

    /// <summary>Fills the label on a node with the text of a key. If there is no text, shows the key, so that the error is noticed.</summary>
    public void procUILabel(Node node, int action, string args)
    {
        switch (action)
        {
            case AutoSet.GameText: Show(node, localization.Instance.Find(args)?.word ?? args); break;
            case AutoSet.ScenarioText: Show(node, scenario_localization.Instance.Find(args)?.word ?? args); break;
        }
    }

    static void Show(Node node, string text)
    {
        node.Get<UIInput>()?.Placeholder = text;
        node.Get<UILabel>()?.Text = text;
    }
}
