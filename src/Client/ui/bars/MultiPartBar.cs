namespace Client;

/// <summary>
/// A progress bar that consists of several sprites, which fill one after the other. They are child nodes named "Sp0", "Sp1" and so on.
/// </summary>
public sealed class MultiPartBar : WoxComponent
{
    [Authored] public string m_barSpPrefix = "Sp";

    UISprite[]? m_barList;
    float m_value;

    public float Value
    {
        get => m_value;
        set
        {
            if (m_barList is null) Init();
            m_value = value;
            for (var i = 0; i < m_barList!.Length; i++) m_barList[i].FillAmount = value * m_barList.Length - i;
        }
    }

    public void Init()
    {
        m_barList = [.. Enumerable.Range(0, Node.Children.Count).Select(i => Node.Find($"{m_barSpPrefix}{i}")?.Get<UISprite>()).OfType<UISprite>()];
        foreach (var part in m_barList)
        {
            if (part.Fill == SpriteFill.None) part.Fill = SpriteFill.Horizontal;
            part.FillAmount = 0;
        }
    }
}
