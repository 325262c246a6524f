using Lumora.Engine.Ui;

namespace Lumora.Engine;

/// <summary>Compiles an element tree into a template: resolves classes, converts values and binds objects to fields.</summary>
sealed class TemplateCompiler
{
    static readonly HashSet<string> reserved = new(
        [.. TemplatePlace.Words, "name", "active", "tag", "layer", "class", "list", "slot"],
        StringComparer.OrdinalIgnoreCase
    );

    readonly TemplateProblems problems;
    readonly Template template;
    readonly TemplateCompiler? outer;
    readonly int outerNode;
    readonly List<Named> named = [];
    readonly List<(int Node, int Component, ComponentClass.Member Member, TemplateSetting Names)> written = [];

    /// <summary>A named object or inner template; "tabs[2]" has the name "tabs" and slot 2.</summary>
    readonly record struct Named(string Name, int? Slot, int Node, Template? Template, TemplateLine At, string[] Lists);

    TemplateCompiler(Template template, TemplateProblems problems, TemplateCompiler? outer, int outerNode) =>
        (this.template, this.problems, this.outer, this.outerNode) = (template, problems, outer, outerNode);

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
        if (element["name"] != null || element["list"] != null)
            Enlist(name, index, null, element);

        if (element.Kind != "Object")
            AddComponent(node, element.Kind, element.At, "an element is named after a component class, or Object");
        foreach (var type in (element["class"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            AddComponent(node, type, element.Settings["class"].At, "class");
        foreach (var (setting, value) in element.Settings)
            if (!reserved.Contains(setting))
                Set(index, element.Kind, setting, value);
        foreach (var child in element.Children)
            Add(child, index);
        if (element.Text != null)
            SetText(index, element);
    }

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
        var inner = new Template($"{template.Key}#{name}", template.Library);
        template.Inner[name] = inner;
        new TemplateCompiler(inner, problems, this, parent).Run(element.Children[0], name);
        Enlist(name, parent, inner, element);
    }

    void Enlist(string name, int node, Template? inner, TemplateElement element)
    {
        int? slot = null;
        if (
            name.EndsWith(']')
            && name.IndexOf('[') is var bracket and > 0
            && int.TryParse(name.AsSpan(bracket + 1, name.Length - bracket - 2), out var number)
        )
            (name, slot) = (name[..bracket], number);
        named.Add(new(name, slot, node, inner, element.At, (element["list"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries)));
    }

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
        if (node.Components.FindIndex(type.IsAssignableFrom) is var known and >= 0)
            return known;
        node.Components.Add(type);
        return node.Components.Count - 1;
    }

    // ---- settings ----

    void Set(int index, string kind, string name, TemplateSetting setting)
    {
        var node = template.Nodes[index];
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
            if (member.Name == nameof(Image.Sprite) && member.Type == typeof(string))
                template.Library.CheckSprite(setting, problems);
        }
    }

    /// <summary>Assigns the text between the tags to the element itself, or to its first descendant with a caption.</summary>
    void SetText(int index, TemplateElement element)
    {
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

    // ---- fields ----

    void BindByName(int node, int component)
    {
        var type = template.Nodes[node].Components[component];
        foreach (var member in ComponentClass.Of(type).References)
        {
            if (written.Exists(w => w.Node == node && w.Component == component && w.Member == member))
                continue;
            var candidates = named.Where(n => (n.Name == member.Name || n.Lists.Contains(member.Name)) && IsWithin(n.Node, node)).ToList();
            var fitting = candidates.Where(c => ReferenceTo(c, member.ItemType) != null).ToList();
            // Prefer objects that no nearer component binds under the same name.
            var free = fitting.Where(c => !HasNearerOwner(c, node, member)).ToList();
            if (free.Count == 0)
                free = fitting;
            if (free.Exists(c => c.Node != node))
                free.RemoveAll(c => c.Node == node && c.Template == null);
            if (free.Count == 0)
            {
                if (member.MustBeBound)
                    Unbound(node, type, member, candidates);
                continue;
            }
            if (member.IsList)
                template.Bindings.Add(new(node, component, member, InSlots(free, member)));
            else if (Nearest(free, type, member) is { } one)
                template.Bindings.Add(new(node, component, member, [ReferenceTo(one, member.ItemType)!.Value]));
        }
    }

    /// <summary>Orders a list's items: numbered ones go to their index, the others follow in file order.</summary>
    TemplateReference[] InSlots(List<Named> found, ComponentClass.Member member)
    {
        var items = new List<TemplateReference>();
        foreach (var one in found)
        {
            var slot = one.Name == member.Name && one.Slot is { } number ? number : items.Count;
            while (items.Count <= slot)
                items.Add(TemplateReference.None);
            if (items[slot] != TemplateReference.None)
                problems.Add(one.At, $"{one.Name}[{slot}] stands twice", "give it another number");
            items[slot] = ReferenceTo(one, member.ItemType)!.Value;
        }
        return [.. items];
    }

    Named? Nearest(List<Named> found, Type type, ComponentClass.Member member)
    {
        var depth = found.Min(c => Depth(c.Node));
        var nearest = found.Where(c => Depth(c.Node) == depth).ToArray();
        if (nearest.Length == 1)
            return nearest[0];
        problems.Add(
            nearest[1].At,
            $"\"{member.Name}\" stands twice, but {type.Name}.{member.Name} holds one",
            $"rename one of them (the other: line {nearest[0].At.Line})"
        );
        return null;
    }

    void Unbound(int node, Type type, ComponentClass.Member member, List<Named> wrongKind)
    {
        var wanted = member.ItemType.Name;
        if (wrongKind.Count > 0)
            problems.Add(
                wrongKind[0].At,
                $"\"{member.Name}\" has no {wanted}, which {type.Name}.{member.Name} holds",
                $"make it a <{wanted}>, or add class=\"{wanted}\""
            );
        else
            problems.Add(
                template.Nodes[node].At,
                $"nothing fills {type.Name}.{member.Name} ({wanted})",
                $"name an element below \"{member.Name}\"; {TemplateProblems.Nearest(member.Name, named.Select(n => n.Name).Except(ComponentClass.Of(type).References.Select(r => r.Name)))}; or make the field nullable"
            );
    }

    void BindWritten(int node, int component, ComponentClass.Member member, TemplateSetting names)
    {
        var items = new List<TemplateReference>();
        foreach (var name in names.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // Take the nearest match: first below the element, then below its parent, and so on.
            Named? found = null;
            for (var at = node; at >= 0 && found == null; at = template.Nodes[at].Parent)
                foreach (var one in named)
                    if (one.Name == name && IsWithin(one.Node, at) && ReferenceTo(one, member.ItemType) != null)
                    {
                        found = one;
                        break;
                    }
            if (found != null)
                items.Add(ReferenceTo(found.Value, member.ItemType)!.Value);
            else if (member.ItemType == typeof(Template) && template.Library.Has(name))
                items.Add(new(-1, 0, template.Library.Named(name, names.At, problems)));
            else
                problems.Add(
                    names.At,
                    $"{member.Name}=\"{name}\" names no {member.ItemType.Name}",
                    TemplateProblems.Nearest(name, named.Select(n => n.Name))
                );
        }
        if (items.Count > 0)
            template.Bindings.Add(new(node, component, member, [.. items]));
    }

    TemplateReference? ReferenceTo(Named one, Type type)
    {
        if (one.Template != null)
            return type == typeof(Template) ? new(-1, 0, one.Template) : null;
        if (type == typeof(SceneObject) || type == typeof(object))
            return new(one.Node, TemplateReference.TheObject);
        if (type == typeof(Transform))
            return new(one.Node, TemplateReference.ThePlace);
        var component = template.Nodes[one.Node].Components.FindIndex(type.IsAssignableFrom);
        return component < 0 ? null : new(one.Node, component);
    }

    bool HasNearerOwner(Named one, int owner, ComponentClass.Member member)
    {
        for (var at = one.Template != null ? one.Node : template.Nodes[one.Node].Parent; at > owner; at = template.Nodes[at].Parent)
            if (
                template
                    .Nodes[at]
                    .Components.Exists(c =>
                        ComponentClass.Of(c).References.Any(r => r.Name == member.Name && ReferenceTo(one, r.ItemType) != null)
                    )
            )
                return true;
        return false;
    }

    // ---- handlers ----

    void FindOwner(TemplateHandler handler)
    {
        if (handler.Method == "")
        {
            problems.Add(
                handler.At,
                $"\"{handler.Text}\" is no handler",
                "write the name of a method, with its values if it takes some: OnTab(1)"
            );
            return;
        }
        foreach (var ofGame in (bool[])[true, false])
            for (var node = handler.Node; node >= 0; node = template.Nodes[node].Parent)
            for (var i = 0; i < template.Nodes[node].Components.Count; i++)
                if (
                    IsOfGame(template.Nodes[node].Components[i]) == ofGame
                    && (node, i) != (handler.Node, handler.Component)
                    && handler.Find(template.Nodes[node].Components[i]) != null
                )
                {
                    handler.Owner = (node, i);
                    return;
                }
        if (outer?.Answers(handler, outerNode) == true)
            return; // the handler is resolved when the template is instantiated
        var owners = OwnersAbove(handler.Node).Distinct().ToArray();
        var methods = owners
            .SelectMany(t =>
                t.GetMethods(
                    System.Reflection.BindingFlags.Instance
                        | System.Reflection.BindingFlags.Public
                        | System.Reflection.BindingFlags.NonPublic
                )
            )
            .Where(m => m.DeclaringType != typeof(Component) && m.DeclaringType != typeof(object) && !m.IsSpecialName)
            .Select(m => m.Name)
            .ToArray();
        if (methods.Contains(handler.Method))
            problems.Add(
                handler.At,
                $"{handler.Method} does not take what {handler.Event.Name} gives",
                $"let it take nothing{(handler.EventType == null ? "" : $" or a {handler.EventType.Name}")}, or write its values: {handler.Method}(…)"
            );
        else
            problems.Add(
                handler.At,
                $"no class above has a method {handler.Method}",
                owners.Length == 0
                    ? "write class=\"…\" on the root"
                    : $"add it to {owners[^1].Name}; {TemplateProblems.Nearest(handler.Method, methods.Where(m => m.StartsWith("On", StringComparison.Ordinal)))}"
            );
    }

    bool Answers(TemplateHandler handler, int node)
    {
        for (; node >= 0; node = template.Nodes[node].Parent)
            if (template.Nodes[node].Components.Exists(c => handler.Find(c) != null))
                return true;
        return outer?.Answers(handler, outerNode) == true;
    }

    IEnumerable<Type> OwnersAbove(int node)
    {
        for (; node >= 0; node = template.Nodes[node].Parent)
            foreach (var type in template.Nodes[node].Components)
                if (IsOfGame(type))
                    yield return type;
        if (outer != null)
            foreach (var type in outer.OwnersAbove(outerNode))
                yield return type;
    }

    static bool IsOfGame(Type type) => type.Assembly != typeof(Component).Assembly;

    // ---- the tree ----

    bool IsWithin(int node, int ancestor)
    {
        // Parents have lower indexes than their children, so the walk can stop at or below the ancestor's index.
        while (node > ancestor)
            node = template.Nodes[node].Parent;
        return node == ancestor;
    }

    int Depth(int node)
    {
        var depth = 0;
        for (; node > 0; node = template.Nodes[node].Parent)
            depth++;
        return depth;
    }
}
