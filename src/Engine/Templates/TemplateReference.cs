namespace Lumora.Engine;

/// <summary>A value that a field can be bound to: an object, its transform, one of its components, or a template.</summary>
readonly record struct TemplateReference(int Node, int Component, Template? Template = null)
{
    public const int TheObject = -1,
        ThePlace = -2;
    public static readonly TemplateReference None = new(-1, 0);

    public static TemplateReference To(Template template) => None with { Template = template };

    public object? Resolve(SceneObject[] made) =>
        Template != null ? Template
        : Node < 0 ? null
        : Component switch
        {
            TheObject => made[Node],
            ThePlace => made[Node].Transform,
            _ => made[Node].Components[Component],
        };
}
