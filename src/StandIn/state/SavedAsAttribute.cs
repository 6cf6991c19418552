using System.Reflection;

namespace StandIn;

/// <summary>The name that saved games use for a class. Needed for classes that have been renamed.</summary>
[AttributeUsage(AttributeTargets.Class)]
sealed class SavedAsAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>The name of the document in which an object of type T is saved.</summary>
static class SavedName<T>
{
    public static readonly string Value = typeof(T).GetCustomAttribute<SavedAsAttribute>()?.Name ?? typeof(T).Name;
}
