/*
 * Turns an expanded element tree into a template's nodes, components, converted values, captions
 * and handlers. Run first lets Add walk the tree depth first, parent before children, while
 * references and handlers are only noted down. They are resolved after the walk, because their
 * targets may stand anywhere in the tree. An inner template gets its own compiler, linked to this
 * one so that its handlers can be answered from outside. Mistakes go into the problems list and
 * compiling continues, so the caller must check that list before using the template.
 */
using Lumora.Engine.Ui;

namespace Lumora.Engine;

/// <summary>Compiles an element tree into a template: resolves classes, converts values and binds objects to fields.</summary>
sealed partial class TemplateCompiler
{
    /// <summary>
    /// Settings that describe the object rather than a component. Add keeps them from Set, which
    /// would look for a component member of that name.
    /// </summary>
    static readonly HashSet<string> reserved = new(
        [.. TemplatePlace.Words, "name", "active", "tag", "layer", "class", "list", "slot"],
        StringComparer.OrdinalIgnoreCase
    );

    readonly TemplateProblems problems;
    readonly Template template;
    /// <summary>
    /// Null for a top-level template, whose outerNode is -1; otherwise outerNode is the node in the
    /// outer template that holds this one.
    /// </summary>
    readonly TemplateCompiler? outer;
    readonly int outerNode;
    readonly List<Named> named = [];
    readonly List<(int Node, int Component, ComponentClass.Member Member, TemplateSetting Names)> written = [];

    /// <summary>A named object or inner template; "tabs[2]" has the name "tabs" and slot 2.</summary>
    readonly record struct Named(string Name, int? Slot, int Node, Template? Template, TemplateLine At, string[] Lists);

    TemplateCompiler(Template template, TemplateProblems problems, TemplateCompiler? outer, int outerNode)
    {
        this.template = template;
        this.problems = problems;
        this.outer = outer;
        this.outerNode = outerNode;
    }

    /// <summary>Fills an empty template.</summary>
    public static void Compile(TemplateElement root, Template into, TemplateProblems problems) =>
        new TemplateCompiler(into, problems, null, -1).Run(root, into.Key[(into.Key.LastIndexOf('/') + 1)..]);

    void Run(TemplateElement root, string name)
    {
        Add(root, -1, name);
        foreach (var (node, component, member, names) in written)
            BindWritten(node, component, member, names);
        for (var node = 0; node < template.Nodes.Count; node++)
        for (var component = 0; component < template.Nodes[node].Components.Count; component++)
            BindByName(node, component);
        foreach (var handler in template.Handlers)
            FindOwner(handler);
    }

    // ---- objects ----

    void Add(TemplateElement element, int parent, string? rootName = null)
    {
        if (element.Kind == "Template")
        {
            AddInner(element, parent);
            return;
        }
        // The root falls back to the last part of the template's key, so "parts/title-bar" gives
        // "title-bar"; other nodes fall back to their kind.
        var name = element["name"] ?? rootName ?? element.Kind;
        var node = new TemplateNode
        {
            Name = name,
            Parent = parent,
            At = element.At,
            Place = TemplatePlace.Read(element, problems),
            Active = Plain(element, "active", true),
            Tag = element["tag"] ?? "",
            Layer = Plain<int?>(element, "layer", null),
        };
        var index = template.Nodes.Count;
        template.Nodes.Add(node);
        // A fallback name does not make an object available for binding; only a written name or
        // list does.
        if (element["name"] != null || element["list"] != null)
            Enlist(name, index, null, element);

        // The kind's own component is added first, so Set finds its members before those of the
        // classes.
        if (element.Kind != "Object")
            AddComponent(
                node,
                ComponentTypes.OfElement(element.Kind),
                element.At,
                "an element is named after a component class, or Object"
            );
        foreach (var type in (element["class"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            AddComponent(node, ComponentTypes.OfElement(type), element.Settings["class"].At, "a new class is known once it is built");
        foreach (var (setting, value) in element.Settings)
            if (!reserved.Contains(setting))
                Set(index, element.Kind, setting, value);
        foreach (var child in element.Children)
            Add(child, index);
        // Comes after the children because the caption may belong to a descendant.
        if (element.Text != null)
            SetText(index, element);
    }

    /// <summary>
    /// An inner template adds no node here: it is compiled into a Template of its own, stored under
    /// Inner and enlisted at the parent's node.
    /// </summary>
    void AddInner(TemplateElement element, int parent)
    {
        var name = element["name"];
        if (name == null || parent < 0 || element.Children.Count != 1)
        {
            problems.Add(
                element.At,
                "<Template> needs a name and exactly one child",
                "write <Template name=\"itemTemplate\"><Row …>…</Row></Template> below the class that has the field"
            );
            return;
        }
        // Inside "ListWindow", the name "row" gives the key "ListWindow#row", which
        // TemplateLibrary splits at # to find it again.
        var inner = new Template($"{template.Key}#{name}", template.Library);
        template.Inner[name] = inner;
        new TemplateCompiler(inner, problems, this, parent).Run(element.Children[0], name);
        Enlist(name, parent, inner, element);
    }

    void Enlist(string name, int node, Template? inner, TemplateElement element)
    {
        int? slot = null;
        // For "tabs[2]" the bracket is at 4 and the length is 7, so one character from position 5
        // is parsed: name "tabs", slot 2. Without a number, as in "tabs[x]", the whole text stays
        // the name and the slot is null.
        if (
            name.EndsWith(']')
            && name.IndexOf('[') is var bracket and > 0
            && int.TryParse(name.AsSpan(bracket + 1, name.Length - bracket - 2), out var number)
        )
        {
            name = name[..bracket];
            slot = number;
        }
        named.Add(new(name, slot, node, inner, element.At, (element["list"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries)));
    }

    /// <summary>The index of the node's component of that class, which is added if there is none; -1 for an unknown class.</summary>
    int AddComponent(TemplateNode node, string name, TemplateLine at, string hint)
    {
        if (!ComponentTypes.TryFind(name, out var type, out var clash))
        {
            problems.Add(
                at,
                clash == null ? $"there is no component class \"{name}\"" : $"\"{name}\" means {clash}",
                clash == null
                    ? $"{TemplateProblems.Nearest(name, ComponentTypes.Names)} ({hint})"
                    : "put the last part of the namespace before it"
            );
            return -1;
        }
        // A subclass counts too: asking for a base class reuses a derived component, while asking
        // for the derived class after its base adds a second one.
        if (node.Components.FindIndex(type.IsAssignableFrom) is var known and >= 0)
            return known;
        node.Components.Add(type);
        return node.Components.Count - 1;
    }

    // ---- settings ----

    void Set(int index, string kind, string name, TemplateSetting setting)
    {
        var node = template.Nodes[index];
        // The last dot splits, so a component may be written with its namespace: "Ui.Mask.radius"
        // means radius of "Ui.Mask".
        if (name.LastIndexOf('.') is var dot and > 0)
        {
            // "Mask.radius" sets a property of another component, which is added if the element lacks it.
            var added = AddComponent(node, name[..dot], setting.At, "a dot names a component");
            if (added < 0)
                return;
            if (ComponentClass.Of(node.Components[added]).Find(name[(dot + 1)..]) is { } own)
                Assign(index, added, own, setting);
            else
                problems.Add(
                    setting.At,
                    $"{name[..dot]} has no \"{name[(dot + 1)..]}\"",
                    TemplateProblems.Nearest(name[(dot + 1)..], ComponentClass.Of(node.Components[added]).Names)
                );
            return;
        }
        // The first component with the member wins, in the order they were added; a dotted name
        // can reach a later one.
        for (var i = 0; i < node.Components.Count; i++)
            if (ComponentClass.Of(node.Components[i]).Find(name) is { } member)
            {
                Assign(index, i, member, setting);
                return;
            }
        problems.Add(
            setting.At,
            $"<{kind}> has no \"{name}\"",
            TemplateProblems.Nearest(name, node.Components.SelectMany(c => ComponentClass.Of(c).Names).Concat(reserved))
        );
    }

    void Assign(int index, int component, ComponentClass.Member member, TemplateSetting setting)
    {
        if (member.IsEvent)
            template.Handlers.Add(new(index, component, member, setting.Value, setting.At));
        else if (member.IsReference)
            written.Add((index, component, member, setting));
        else
        {
            try
            {
                template.Nodes[index].Assignments.Add(new(component, member, TemplateValues.Convert(setting.Value, member.Type)));
            }
            catch (FormatException e)
            {
                problems.Add(setting.At, $"{member.Name}=\"{setting.Value}\"", e.Message);
            }
            // Sprite names are strings, so a misspelt one converts without error and is only
            // caught by this check, which the library makes when AsksForArt is set.
            if (member.Name == nameof(Image.Sprite) && member.Type == typeof(string))
                template.Library.CheckSprite(setting, problems);
        }
    }

    /// <summary>Assigns the text between the tags to the element itself, or to its first descendant with a caption.</summary>
    void SetText(int index, TemplateElement element)
    {
        // Descendants directly follow their ancestor in the list because Add works depth first, so
        // the scan may stop at the first node outside. Starting at index gives the element itself
        // precedence.
        for (var i = index; i < template.Nodes.Count && IsWithin(i, index); i++)
            if (template.Nodes[i].Components.FindIndex(typeof(ICaptioned).IsAssignableFrom) is var component and >= 0)
            {
                template.Nodes[i].Captions.Add((component, element.Text!));
                return;
            }
        problems.Add(
            element.At,
            $"<{element.Kind}> shows no words, but \"{element.Text}\" stands in it",
            "put it in a <Text>, or give the element a style with a caption"
        );
    }

    /// <summary>
    /// A missing setting and an unreadable one both give the fallback, but only the latter is a
    /// problem. With T as int?, a layer that is not set stays distinct from 0.
    /// </summary>
    T Plain<T>(TemplateElement element, string name, T otherwise)
    {
        if (!element.Settings.TryGetValue(name, out var setting))
            return otherwise;
        try
        {
            return (T)TemplateValues.Convert(setting.Value, typeof(T))!;
        }
        catch (FormatException e)
        {
            problems.Add(setting.At, $"{name}=\"{setting.Value}\"", e.Message);
            return otherwise;
        }
    }
}
