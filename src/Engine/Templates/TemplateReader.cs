/*
 * Turns the XML of a template into a tree of TemplateElement with parts, includes, styles, repeats
 * and conditions already worked out. Read starts Expand at depth 0; Expand calls Make for each
 * repeat, and Make expands the children before it applies a part or styles. Those go through
 * OnBase, which calls Expand again on the other file's XML. A Scope travels down this recursion
 * with the file, the parameters and the depth. Faults are added to the shared problems and reading
 * continues with what is left, so a returned element does not mean that the template had no
 * faults.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Lumora.Engine;

/// <summary>Reads a file into elements, expanding parts (use), includes, styles, repeats, conditions and {parameters}.</summary>
sealed partial class TemplateReader(TemplateFiles files, TemplateProblems problems)
{
    /// <summary>
    /// Each part, style or include entered adds one level, so files that use each other in a circle
    /// end with a problem instead of endless recursion.
    /// </summary>
    const int DeepestNesting = 12;
    const string Fragment = "Fragment";

    /// <summary>The parameter that counts the repeats of an element.</summary>
    const string Counter = "i";

    /// <summary>
    /// Shared by many scopes, so it must stay empty; Expand copies the parameters before it adds
    /// the counter.
    /// </summary>
    static readonly Dictionary<string, string> NoParameters = [];

    /// <summary>
    /// Null when the file gives no root, or when the root does not expand to exactly one element.
    /// </summary>
    public TemplateElement? Read(string key) => files.Load(key, problems) is { } root ? Read(root, files.Shown(key)) : null;

    public TemplateElement? Read(XElement root, string file)
    {
        var scope = new Scope(file, NoParameters, 0);
        var made = Expand(root, scope).ToArray();
        if (made.Length == 1)
            return made[0];
        problems.Add(LineOf(root, scope), "the root element must stand exactly once", "take repeat and if away from it");
        return null;
    }

    /// <summary>Whether the file has parameters without a default, and so can only be used as a part of another template.</summary>
    public bool NeedsParameters(string key) =>
        files.Load(key, problems) is { } root
        && TextsOf(root).Any(text => Parameter().Matches(text).Any(m => !m.Groups["default"].Success && m.Groups["name"].Value != Counter));

    /// <summary>Whether the file only holds children for an Include; it cannot be built by itself.</summary>
    public bool IsFragment(string key) => files.Load(key, problems)?.Name.LocalName == Fragment;

    /// <summary>
    /// File is the name shown in problems, Parameters holds the values for {names}, and Depth
    /// counts the parts, styles and includes entered so far.
    /// </summary>
    readonly record struct Scope(string File, IReadOnlyDictionary<string, string> Parameters, int Depth);

    IEnumerable<TemplateElement> Expand(XElement xml, Scope scope)
    {
        if (xml.Name.LocalName == "Include")
            return Include(xml, scope);
        var repeat = (string?)xml.Attribute("repeat");
        if (repeat == null)
            return Make(xml, scope) is { } one ? [one] : [];
        // The count is filled from the surrounding scope, so it may itself be a parameter or the
        // {i} of an outer repeat.
        if (!TryRange(Fill(repeat, xml, scope), out var from, out var to))
        {
            problems.Add(
                LineOf(xml, scope),
                $"repeat=\"{repeat}\" is no count",
                "write a number (\"4\": {i} runs from 0 to 3) or a range (\"1-4\")"
            );
            return [];
        }
        var made = new List<TemplateElement>();
        for (var i = from; i <= to; i++)
        {
            // A copy for each pass lets an inner repeat hide the outer {i} for its own content
            // only. Make also checks the if setting in each pass, with that pass's {i}.
            var parameters = new Dictionary<string, string>(scope.Parameters) { [Counter] = i.ToString(CultureInfo.InvariantCulture) };
            if (Make(xml, scope with { Parameters = parameters }) is { } one)
                made.Add(one);
        }
        return made;
    }

    /// <summary>The children of all fragment files in a folder, in the order of the file names.</summary>
    List<TemplateElement> Include(XElement xml, Scope scope)
    {
        var folder = (string?)xml.Attribute("folder");
        // The added slash keeps the folder "menu" from matching "menus/a". Files in deeper folders
        // match too.
        var keys = files.Paths.Where(path => path.StartsWith(folder + "/", StringComparison.OrdinalIgnoreCase)).ToArray();
        var made = new List<TemplateElement>();
        if (scope.Depth >= DeepestNesting)
        {
            problems.Add(LineOf(xml, scope), $"{scope.File} contains itself", "take the circle out");
            return made;
        }
        if (keys.Length == 0)
            problems.Add(LineOf(xml, scope), $"there are no files in the folder \"{folder}\"", "write folder=\"…\" with a path below ui");
        foreach (var key in keys)
        {
            if (files.Load(key, problems) is not { } root)
                continue;
            // Fragments start without parameters: not even the {i} of a surrounding repeat reaches
            // them, so their {names} need defaults.
            var inner = new Scope(files.Shown(key), NoParameters, scope.Depth + 1);
            if (root.Name.LocalName == Fragment)
                made.AddRange(root.Elements().SelectMany(child => Expand(child, inner)));
            else
                problems.Add(LineOf(root, inner), $"an included file must have the root <{Fragment}>", "wrap it, or move the file");
        }
        return made;
    }

    TemplateElement? Make(XElement xml, Scope scope)
    {
        // Only an empty text or exactly "false" leaves the element out. With if="{title|}" it
        // disappears when no title is given, and stays when title is "Hi".
        if (xml.Attribute("if") is { } condition && Fill(condition.Value, condition, scope) is "" or "false")
            return null;
        var own = new TemplateElement(xml.Name.LocalName, LineOf(xml, scope)) { Text = TextOf(xml, scope) };
        foreach (var attribute in xml.Attributes())
            if (attribute.Name.LocalName is not ("repeat" or "if"))
                own.Settings[attribute.Name.LocalName] = new(Fill(attribute.Value, attribute, scope), LineOf(attribute, scope));
        // Children are filled with this scope before any part is applied, so their {names} refer
        // to the file they are written in, not to the part.
        foreach (var child in xml.Elements())
            own.Children.AddRange(Expand(child, scope));

        if (own["use"] is { } part)
            return OnPart(own, part, scope);
        return own["style"] is { } styles ? OnStyles(own, styles, scope) : own;
    }

    TemplateElement OnPart(TemplateElement own, string part, Scope scope)
    {
        // The line is taken before the setting is removed, since the message below needs it.
        // Removing it keeps "use" out of the settings laid over the part.
        var at = own.Settings["use"].At;
        own.Settings.Remove("use");
        var root = files.LoadShared(part, problems);
        if (root == null)
        {
            // Only a part that does not exist is reported here. In either case the element is kept
            // without the part, so that the rest of the template is still checked.
            if (!files.Has(part))
                problems.Add(at, $"there is no part \"{part}\"", TemplateProblems.Nearest(part, files.Keys));
            return own;
        }
        return OnBase(own, root, files.Shown(part), scope, asker: own);
    }

    /// <summary>
    /// Builds one layer for each style name, from left to right, and lays the element itself on
    /// top. For style="big red" the order is big, red, own settings.
    /// </summary>
    TemplateElement OnStyles(TemplateElement own, string styles, Scope scope)
    {
        var at = own.Settings["style"].At;
        own.Settings.Remove("style");
        TemplateElement? below = null;
        foreach (var name in styles.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (FindStyle(own.Kind, name) is not { } style)
            {
                // A name unknown to the styles file may belong to the component's own Style
                // property. It becomes a setting named after the declaring class, which can be a
                // base class of the kind.
                if (StyledItself(own.Kind) is { } kind)
                {
                    own.Settings[$"{kind}.Style"] = new(name, at);
                    continue;
                }
                problems.Add(
                    at,
                    $"<{own.Kind}> has no style \"{name}\"",
                    $"{TemplateProblems.Nearest(name, StylesOf(own.Kind))} (styles.xml)"
                );
                continue;
            }
            // The element's own settings are the parameters of each of its styles; later styles override earlier ones.
            var layer = OnBase(new(own.Kind, own.At), style, files.Shown(TemplateFiles.StylesKey), scope, asker: own);
            // In the styles file, name identifies the style; left in, it would pass for the name
            // of the element.
            layer.Settings.Remove("name");
            foreach (var child in layer.Children)
                child.Yields |= !child.Settings.ContainsKey("name");
            if (below == null)
                below = layer;
            else
                below.Overlay(layer);
        }
        // No layer was built, but own may have gained a Style setting above.
        if (below == null)
            return own;
        below.Overlay(own);
        return below;
    }

    /// <summary>Expands a part or style with the asker's settings as its parameters, and lays the element over the result.</summary>
    TemplateElement OnBase(TemplateElement own, XElement root, string file, Scope scope, TemplateElement asker)
    {
        if (scope.Depth >= DeepestNesting)
        {
            problems.Add(own.At, $"{file} contains itself", "take the circle out");
            return own;
        }
        // Only names that the base mentions become parameters. If a part contains {title}, then
        // title="Hi" color="red" passes the title in, while color stays a setting and is laid over
        // the part's root.
        var parameters = new Dictionary<string, string>();
        foreach (var text in TextsOf(root))
        foreach (Match match in Parameter().Matches(text))
        {
            var name = match.Groups["name"].Value;
            if (asker[name] is { } given)
                parameters[name] = given;
            else if (name == "text" && asker.Text != null)
                parameters[name] = asker.Text;
        }
        // Null when the base's own if leaves it out. The element is then returned with its
        // parameters still among its settings.
        var below = Expand(root, new Scope(file, parameters, scope.Depth + 1)).FirstOrDefault();
        if (below == null)
            return own;
        // What was given as a parameter is no setting of the result as well, except its name and size.
        foreach (var name in parameters.Keys)
        {
            if (name == "text")
                asker.Text = null;
            else if (name is not ("name" or "width" or "height"))
                asker.Settings.Remove(name);
        }
        below.Overlay(own);
        return below;
    }

    /// <summary>The style of that name for the kind, or for the kind it is derived from.</summary>
    XElement? FindStyle(string kind, string name)
    {
        // Lineage starts with the kind itself, so its own style wins over one of the same name for
        // a base class.
        foreach (var ancestor in Lineage(kind))
            if (Styles().FirstOrDefault(s => s.Name.LocalName == ancestor && (string?)s.Attribute("name") == name) is { } style)
                return style;
        return null;
    }

    /// <summary>The class that declares this kind's own Style property; null when it has none.</summary>
    static string? StyledItself(string kind) =>
        ComponentTypes.TryFind(kind, out var type, out _) && type.GetProperty("Style")?.DeclaringType is { } owner ? owner.Name : null;

    /// <summary>
    /// Lists the names for the hint in OnStyles, including those inherited from base classes.
    /// </summary>
    IEnumerable<string> StylesOf(string kind)
    {
        var lineage = Lineage(kind).ToArray();
        return Styles().Where(s => lineage.Contains(s.Name.LocalName)).Select(s => (string?)s.Attribute("name") ?? "");
    }

    /// <summary>
    /// Without a styles file there are simply no styles, and OnStyles reports the name that it
    /// cannot find.
    /// </summary>
    IEnumerable<XElement> Styles() => files.LoadShared(TemplateFiles.StylesKey, problems)?.Elements() ?? [];

    /// <summary>
    /// The kind comes first even when no component type has that name, so such elements can have
    /// styles too. Base classes follow, nearest first, stopping before Component.
    /// </summary>
    static IEnumerable<string> Lineage(string kind)
    {
        yield return kind;
        if (!ComponentTypes.TryFind(kind, out var type, out _))
            yield break;
        for (var at = type.BaseType; at != null && at != typeof(Component); at = at.BaseType)
            yield return at.Name;
    }

    string Fill(string text, XObject at, Scope scope)
    {
        if (!text.Contains('{'))
            return text;
        // A given value wins over the default, and a name with neither is reported and becomes
        // empty. Inserted values are not searched again, and braces that do not fit the pattern,
        // such as {0}, stay as they are.
        return Parameter()
            .Replace(
                text,
                match =>
                {
                    var name = match.Groups["name"].Value;
                    if (scope.Parameters.TryGetValue(name, out var value))
                        return value;
                    if (match.Groups["default"].Success)
                        return match.Groups["default"].Value;
                    problems.Add(
                        LineOf(at, scope),
                        $"nothing gives {{{name}}}",
                        $"set {name}=\"…\" where this is used, or write a default: {{{name}|default}}"
                    );
                    return "";
                }
            );
    }

    /// <summary>The element's text, with each line trimmed so that files can be indented. CDATA is left unchanged.</summary>
    string? TextOf(XElement xml, Scope scope)
    {
        if (xml.Nodes().OfType<XCData>().FirstOrDefault() is { } raw)
            return raw.Value;
        // Joins only the element's direct text, so the pieces around child elements run together.
        // Blank text gives null, which OnBase takes as no text given.
        var text = string.Concat(xml.Nodes().OfType<XText>().Select(node => node.Value));
        if (string.IsNullOrWhiteSpace(text))
            return null;
        // Indented lines "  One" and "    Two" become "One\nTwo". Problems in the text are
        // reported at the line of the element.
        return Fill(string.Join('\n', text.Trim().Split('\n').Select(line => line.Trim())), xml, scope);
    }

    /// <summary>
    /// Searches attributes and text at every depth, so a parameter used only by a nested child is
    /// found as well.
    /// </summary>
    static IEnumerable<string> TextsOf(XElement root) =>
        root.DescendantsAndSelf()
            .SelectMany(e => e.Attributes().Select(a => a.Value))
            .Concat(root.DescendantNodesAndSelf().OfType<XText>().Select(t => t.Value))
            .Where(t => t.Contains('{'));

    /// <summary>
    /// The number is 0 unless the XML was loaded with line information.
    /// </summary>
    static TemplateLine LineOf(XObject at, Scope scope) => new(scope.File, ((IXmlLineInfo)at).LineNumber);

    /// <summary>
    /// "4" gives 0 to 3 and "1-4" gives 1 to 4. "0" succeeds with 0 to -1, so the loop in Expand
    /// makes nothing. Negative counts and falling ranges such as "4-1" fail.
    /// </summary>
    static bool TryRange(string text, out int from, out int to)
    {
        from = 0;
        if (int.TryParse(text, out var count))
        {
            to = count - 1;
            return count >= 0;
        }
        to = 0;
        var dash = text.IndexOf('-');
        // The dash must not come first, as there it would be a minus sign.
        return dash > 0 && int.TryParse(text[..dash], out from) && int.TryParse(text[(dash + 1)..], out to) && from <= to;
    }

    /// <summary>
    /// A name starts with a letter; the default after the bar may be empty but cannot contain
    /// braces. In {size|12} the name is size and the default 12.
    /// </summary>
    [GeneratedRegex(@"\{(?<name>[A-Za-z][\w-]*)(\|(?<default>[^{}]*))?\}")]
    private static partial Regex Parameter();
}
