namespace Client;

/// <summary>
/// An option of which only one in a group can be selected. The node "tagsp" marks the selected option, and "tagLb" shows the option's name.
/// </summary>
public sealed class WoxGroupBtn : WoxComponent
{
    public Action<int>? p_chooseFunc;

    Node m_choosedtagnode = null!;
    UILabel m_tagLb = null!;
    bool is_init;
    int m_id;

    public void SetData(int id, string text)
    {
        m_id = id;
        if (!is_init) init();
        m_tagLb.Text = text;
    }

    public int GetData() => m_id;

    public void SetIsChoosed(bool isChoosed) => m_choosedtagnode.Active = isChoosed;

    void init()
    {
        is_init = true;
        m_choosedtagnode = Node.Child("tagsp");
        m_tagLb = Node.Child("tagLb").Get<UILabel>()!;
        m_choosedtagnode.Active = false;
        Node.OnClick(() => p_chooseFunc?.Invoke(m_id));
    }
}
