/*
 * Keeps one arbitrary object on a node, null until set.
 */
namespace Client;

public sealed class NodeDataHolder : WoxComponent
{
    object? m_data;

    public void SetData(object? data) => m_data = data;

    public object? GetData() => m_data;
}
