namespace Client;

/// <summary>The hero of whom a tip about trust tells. Scripts fill such tips; the game itself opens none.</summary>
public sealed class FavorTips : NewQorBaseCell
{
    BaseData? m_data;

    public override object? GetData() => m_data;

    public override void SetData(object data)
    {
        m_data = data as BaseData;
        base.SetData(data);
    }
}
