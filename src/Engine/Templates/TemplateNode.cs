using Lumora.Engine.Ui;

namespace Lumora.Engine;

/// <summary>One object of a compiled template, with everything resolved that can be before instantiation.</summary>
sealed class TemplateNode
{
    public required string Name { get; init; }
    public required int Parent { get; init; }
    public required TemplateLine At { get; init; }
    public required TemplatePlace Place { get; init; }
    public bool Active { get; init; } = true;
    public string Tag { get; init; } = "";
    public int? Layer { get; init; }
    public List<Type> Components { get; } = [];
    public List<Assignment> Assignments { get; } = [];

    /// <summary>The text between the tags, and the component that displays it.</summary>
    public List<(int Component, string Words)> Captions { get; } = [];

    /// <summary>A value that was written in the template for a property of one of the node's components.</summary>
    public readonly record struct Assignment(int Component, ComponentClass.Member Member, object? Value);

    /// <summary>Applies the element's settings. The transform is set earlier, since images may read it.</summary>
    public void Apply(SceneObject made)
    {
        foreach (var (component, member, value) in Assignments)
            member.Set(made.Components[component], value);
        foreach (var (component, words) in Captions)
            ((ICaptioned)made.Components[component]).Caption = words;
        TakeNaturalSize(made);
    }

    /// <summary>Hot reload: applies the settings that differ from the previous version to a live object.</summary>
    public void ApplyChanges(TemplateNode before, SceneObject made)
    {
        if (!Place.Equals(before.Place))
            Place.Apply(made.Transform);
        if (Active != before.Active)
            made.SetActive(Active);
        foreach (var assignment in Assignments)
            if (!before.Assignments.Contains(assignment))
                assignment.Member.Set(made.Components[assignment.Component], assignment.Value);
        foreach (var caption in Captions)
            if (!before.Captions.Contains(caption))
                ((ICaptioned)made.Components[caption.Component]).Caption = caption.Words;
        TakeNaturalSize(made);
    }

    /// <summary>
    /// Sizes an image or text along the axes that the template leaves open. An image without nine-slice keeps its aspect ratio.
    /// </summary>
    void TakeNaturalSize(SceneObject made)
    {
        if (!Place.FreeWidth && !Place.FreeHeight || made.GetComponent<Fit>() != null)
            return;
        if (made.GetComponent<Text>() != null || made.GetComponent<Digits>() != null || made.GetComponent<LayoutGroup>() != null)
        {
            var fit = made.AddComponent<Fit>();
            (fit.Width, fit.Height) = (Place.FreeWidth, Place.FreeHeight);
            return;
        }
        if (made.GetComponent<Graphic>() is not { } picture)
            return;
        var (natural, now, t) = (picture.NaturalSize, made.Transform.Size, made.Transform);
        if (natural.X <= 0 || natural.Y <= 0)
            return;
        var cut = picture is not Image { Found: { Slice.IsEmpty: true } or null };
        if (Place.FreeWidth)
            t.Width = cut || Place.FreeHeight ? natural.X : natural.X * now.Y / natural.Y;
        if (Place.FreeHeight)
            t.Height = cut || Place.FreeWidth ? natural.Y : natural.Y * now.X / natural.X;
    }
}
