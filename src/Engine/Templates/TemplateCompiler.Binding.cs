/*
 * Decides, while a template is compiled, which objects fill the reference members of its
 * components. BindByName matches names at or below a component's node, and BindWritten resolves
 * names that a setting spells out. Both turn matches into TemplateReference values through
 * ReferenceTo and append them to template.Bindings, which Template applies on each build. Both
 * search named, so the elements they should reach must be in it first. Names that cannot be
 * resolved are reported in problems rather than thrown.
 */
namespace Lumora.Engine;

/// <summary>Binds a template's objects to the fields of its components.</summary>
sealed partial class TemplateCompiler
{
    void BindByName(int node, int component)
    {
        var type = template.Nodes[node].Components[component];
        foreach (var member in ComponentClass.Of(type).References)
        {
            // What the file writes out for this component takes precedence over matching by name.
            if (written.Exists(w => w.Node == node && w.Component == component && w.Member == member))
                continue;
            // Kept apart from the fitting ones so that Unbound can tell a wrong kind of element
            // from a missing one.
            var candidates = named.Where(n => (n.Name == member.Name || n.Lists.Contains(member.Name)) && IsWithin(n.Node, node)).ToList();
            var fitting = candidates.Where(c => ReferenceTo(c, member.ItemType) != null).ToList();
            // Prefer objects that no nearer component binds under the same name.
            var free = fitting.Where(c => !HasNearerOwner(c, node, member)).ToList();
            // If nearer components claim every match, this one shares them: a lone "title" below
            // an inner card that also has a title member fills both.
            if (free.Count == 0)
                free = fitting;
            // An object on the component's own node gives way to those further down, while inner
            // templates stay. The test before it ensures that the list cannot become empty.
            if (free.Exists(c => c.Node != node))
                free.RemoveAll(c => c.Node == node && c.Template == null);
            if (free.Count == 0)
            {
                // Asked only once nothing fits, as the answer may construct the component.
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
            // The number counts only if the element bears the member's own name, not if it joins
            // through Lists. In file order, rows[2] and then rows take slots 2 and 3; 0 and 1 stay
            // None unless a later number fills them.
            var slot = one.Name == member.Name && one.Slot is { } number ? number : items.Count;
            while (items.Count <= slot)
                items.Add(TemplateReference.None);
            // A clash also arises when an unnumbered element has already taken slot 0 and rows[0]
            // follows. The later one replaces the earlier.
            if (items[slot] != TemplateReference.None)
                problems.Add(one.At, $"{one.Name}[{slot}] stands twice", "give it another number");
            items[slot] = ReferenceTo(one, member.ItemType)!.Value;
        }
        return [.. items];
    }

    /// <summary>
    /// All candidates lie at or below the owner, so the smallest depth from the root is also the
    /// nearest to it. A tie is reported and yields null, which leaves the member unbound. The list
    /// must not be empty, or Min throws.
    /// </summary>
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

    /// <summary>
    /// Blames the first element with the right name but the wrong kind; without one, it blames the
    /// component's element and suggests names that its other references do not use.
    /// </summary>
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

    /// <summary>
    /// Keeps the written order. A member that is no list receives only the first item, because
    /// TemplateBinding.Apply reads Items[0].
    /// </summary>
    void BindWritten(int node, int component, ComponentClass.Member member, TemplateSetting names)
    {
        var items = new List<TemplateReference>();
        foreach (var name in names.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // Take the nearest match: first below the element, then below its parent, and so on.
            Named? found = null;
            // For node 5 with parent 2 below root 0, this searches the subtrees of 5, 2 and 0 in
            // turn; within one subtree the first fitting entry of named wins.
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
                items.Add(TemplateReference.To(template.Library.Named(name, names.At, problems)));
            else
                problems.Add(
                    names.At,
                    $"{member.Name}=\"{name}\" names no {member.ItemType.Name}",
                    TemplateProblems.Nearest(name, named.Select(n => n.Name))
                );
        }
        // An empty binding would make Apply fail on Items[0] for a single member.
        if (items.Count > 0)
            template.Bindings.Add(new(node, component, member, [.. items]));
    }

    /// <summary>
    /// Null means that the element cannot fill a member of this type; callers use that as their
    /// test of kind.
    /// </summary>
    TemplateReference? ReferenceTo(Named one, Type type)
    {
        if (one.Template != null)
            return type == typeof(Template) ? TemplateReference.To(one.Template) : null;
        if (type == typeof(SceneObject) || type == typeof(object))
            return new(one.Node, TemplateReference.TheObject);
        if (type == typeof(Transform))
            return new(one.Node, TemplateReference.ThePlace);
        // The first component that is of the type or derives from it wins, in the order they stand
        // on the node.
        var component = template.Nodes[one.Node].Components.FindIndex(type.IsAssignableFrom);
        return component < 0 ? null : new(one.Node, component);
    }

    /// <summary>
    /// Looks strictly between the object and the owner for a component with a fitting member of the
    /// same name. An object's own components do not count, but for an inner template the walk
    /// starts at its node itself.
    /// </summary>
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

    bool IsWithin(int node, int ancestor)
    {
        // Parents have lower indexes than their children, so the walk can stop at or below the ancestor's index.
        while (node > ancestor)
            node = template.Nodes[node].Parent;
        return node == ancestor;
    }

    /// <summary>
    /// Counts the steps up to node 0, the root, whose depth is 0.
    /// </summary>
    int Depth(int node)
    {
        var depth = 0;
        for (; node > 0; node = template.Nodes[node].Parent)
            depth++;
        return depth;
    }
}
