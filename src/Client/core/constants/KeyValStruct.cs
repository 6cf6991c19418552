/*
 * Pairs two mutable integers; as a class, assignments share one instance.
 */
namespace Client;

public sealed class KeyValStruct(int key, int value)
{
    public int key = key;
    public int value = value;
}
