namespace Lumora.Engine;

/// <summary>The templates of one stage: read when first asked for, kept compiled, and read again when a file is saved.</summary>
sealed class TemplateLibrary : IDisposable
{
    readonly Stage stage = Stage.Current;
    readonly TemplateFiles files;
    readonly Dictionary<string, Template> compiled = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, Template> unfinished = new(StringComparer.OrdinalIgnoreCase);
    TemplateReload? reload;

    public TemplateLibrary() => files = new(stage.Host.AssetsFolder);

    public TemplateFiles Files => files;

    /// <summary>
    /// Whether compiling verifies that every named sprite exists. The check does; the running game shows a placeholder instead.
    /// </summary>
    public bool AsksForArt { get; init; }

    public bool Has(string key) => files.Has(key) || files.Has(LastPart(key));

    public Template Get(string key)
    {
        if (compiled.TryGetValue(key, out var known))
            return known;
        // "Prefabs/Window/SettingWindow" is the template "SettingWindow", which is compiled once.
        var file = LastPart(key);
        if (!files.Has(key) && files.Has(file))
            return compiled[key] = Get(file);
        var problems = new TemplateProblems();
        var made = Compile(key, problems);
        problems.ThrowIfAny();
        return compiled[key] = made!;
    }

    /// <summary>Compiles a template without caching it, and collects all its problems.</summary>
    public Template? Compile(string key, TemplateProblems problems)
    {
        if (key.IndexOf('#') is var inner and > 0)
            return Descend(Get(key[..inner]), key[(inner + 1)..]) ?? throw Unknown(key);
        var file = files.Has(key) ? key : LastPart(key);
        if (!files.Has(file) && reload != null)
            files.Refresh(); // the file may be new
        if (!files.Has(file))
            throw Unknown(key);
        var root = new TemplateReader(files, problems).Read(file);
        if (root == null)
            return null;
        var template = new Template(file, this);
        unfinished[file] = template;
        try
        {
            TemplateCompiler.Compile(root, template, problems);
        }
        finally
        {
            unfinished.Remove(file);
        }
        return template;
    }

    /// <summary>Compiles a template from XML text. On errors it logs them and returns null.</summary>
    public Template? FromText(string name, string xml, string shown)
    {
        var problems = new TemplateProblems();
        if (
            TemplateFiles.Parse(new StringReader(xml), shown, problems) is { } root
            && new TemplateReader(files, problems).Read(root, shown) is { } element
        )
        {
            var template = new Template(name, this);
            TemplateCompiler.Compile(element, template, problems);
            if (problems.Found.Count == 0)
                return template;
        }
        stage.Log.Error(string.Join("\n", problems.Found));
        return null;
    }

    /// <summary>Resolves a template that another one references; circular references are allowed.</summary>
    public Template Named(string key, TemplateLine at, TemplateProblems problems)
    {
        if (unfinished.TryGetValue(key, out var started))
            return started;
        try
        {
            return Get(key);
        }
        catch (TemplateException e)
        {
            problems.Add(at, $"\"{key}\" cannot be built", e.Problems[0].ToString());
            return new(key, this);
        }
    }

    public void CheckSprite(TemplateSetting name, TemplateProblems problems)
    {
        if (!AsksForArt || name.Value == "")
            return;
        var art = stage.Single<Ui.FlatWorld>().Art;
        if (!art.Has(name.Value))
            problems.Add(name.At, $"no art is called \"{name.Value}\"", TemplateProblems.Nearest(name.Value, art.Names));
    }

    public void Built(Template template, SceneObject[] made) => reload?.Remember(template, made);

    /// <summary>Starts hot reload: saving a file updates live objects, and each object remembers its source line.</summary>
    public TemplateReload Watch() => reload ??= new(stage, this);

    public void Forget()
    {
        files.Refresh();
        compiled.Clear();
    }

    public void Dispose() => reload?.Dispose();

    static Template? Descend(Template from, string path)
    {
        Template? at = from;
        foreach (var name in path.Split('#'))
            at = at?.Inner.GetValueOrDefault(name);
        return at;
    }

    TemplateException Unknown(string key) =>
        new([
            new(
                new(files.Shown(key), 0),
                files.ClashOf(key) is { } clash ? $"\"{key}\" means {clash}" : $"there is no template \"{key}\"",
                files.ClashOf(key) != null ? "use the path below the folder" : TemplateProblems.Nearest(key, files.Keys)
            ),
        ]);

    static string LastPart(string key) => key[(key.LastIndexOf('/') + 1)..];
}
