namespace Proto;

/// <summary>Marks a table field that has a separate text for each language.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TranslatedAttribute : Attribute;
