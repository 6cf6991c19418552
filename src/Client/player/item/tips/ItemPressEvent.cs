namespace Client;

/// <summary>An icon that stores the ID of its item. Scripts define what happens when it is pressed.</summary>
public sealed class ItemPressEvent : WoxComponent
{
    UISprite? m_sprit;
    int m_itemId;
    bool m_isinit, m_ishavedata;

    public int ItemId => m_itemId;

    public void setData(int itemId) => (m_itemId, m_ishavedata) = (itemId, true);

    public bool getIsReady() => m_isinit && m_ishavedata;

    protected override void onCreated()
    {
        m_sprit = Node.Get<UISprite>();
        m_sprit?.Node.OnPress(OnPressed);
        m_isinit = true;
    }

    void OnPressed(bool pressed) => getIsReady();
}
