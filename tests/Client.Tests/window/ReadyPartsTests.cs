using System.Reflection;
using Engine;

namespace Client.Tests.Windows;

/// <summary>
/// Windows pass data to a component right after adding it, even if the component is on a tab that was never visible. The component must already be
/// able to handle the data.
/// </summary>
public sealed class ReadyPartsTests : ContentFixture
{
    const BindingFlags OwnMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Fields that need no initial value, since they are set again whenever the component becomes visible.</summary>
    static readonly string[] fieldsSetWhenShown = ["AccountForm.shownAt", "MainUIMascot.lineIndex"];

    [Fact]
    public void Components_are_set_up_as_soon_as_they_are_added()
    {
        var parts = typeof(WoxComponent).Assembly.GetTypes().Where(IsComponent).SelectMany(PlacesOf, static (type, template) => (type, template)).ToArray();
        Assert.NotEmpty(parts);
        string[] late = [.. parts.SelectMany(part => FieldValues(part.type, part.template, isSeen: true).Except(FieldValues(part.type, part.template, isSeen: false)))
            .Where(static line => !Array.Exists(fieldsSetWhenShown, line.StartsWith))];
        Assert.True(late.Length == 0, $"set these fields in onCreated, which runs as soon as the component is added:\n{string.Join('\n', late)}");
    }

    /// <summary>Excludes windows, since they are opened and initialised by other methods.</summary>
    static bool IsComponent(Type type) =>
        type is { IsAbstract: false, IsGenericType: false } && type.IsSubclassOf(typeof(WoxComponent)) && !type.IsSubclassOf(typeof(BaseWnd));

    static IEnumerable<TemplateAttribute> PlacesOf(Type type) =>
        type.IsDefined(typeof(TemplateAttribute)) ? type.GetCustomAttributes<TemplateAttribute>() : GameTemplates.Shared.FindPaths(type.Name).Length == 1 ? [new(type.Name)] : [];

    static string[] FieldValues(Type type, TemplateAttribute template, bool isSeen)
    {
        var layer = new Node("layer", UIManager.Instance.wndLayer, active: isSeen);
        var root = GameTemplates.Shared.Create(Assert.Single(GameTemplates.Shared.FindPaths(template.Path)), layer);
        var node = template.Node.Length == 0 ? root : root.Child(template.Node);
        for (var above = node; above != layer; above = above.Parent!) above.Active = true;
        var part = node.Add(type);
        string[] held = [.. FieldsOf(type).Select(field => $"{type.Name}.{field.Name} = {Describe(field.GetValue(part))}")];
        layer.DestroyNow();
        return held;
    }

    static IEnumerable<FieldInfo> FieldsOf(Type type)
    {
        for (var above = type; above != typeof(WoxComponent); above = above!.BaseType)
            foreach (var field in above!.GetFields(OwnMembers)) yield return field;
    }

    static string Describe(object? value) => value switch { null => "nothing", string or ValueType => $"{value}", _ => "something" };
}
