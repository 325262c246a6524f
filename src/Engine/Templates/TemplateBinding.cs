namespace Lumora.Engine;

/// <summary>A field of a component and what the template puts in it.</summary>
sealed record TemplateBinding(int Node, int Component, ComponentClass.Member Member, TemplateReference[] Items)
{
    public void Apply(SceneObject[] made)
    {
        var owner = made[Node].Components[Component];
        if (Member.IsList)
            Member.SetList(owner, [.. Items.Select(item => item.Resolve(made))]);
        else
            Member.Set(owner, Items[0].Resolve(made));
    }
}
