namespace Lumora.Client.Table;

/// <summary>Gives a flat tile or meld the perspective of its place in a row, by copying it from a template.</summary>
static class TileLook
{
    /// <summary>The tint of tiles of the kind that the player has raised.</summary>
    public static readonly Colour Highlight = Colour.Parse("#62BEFF");

    /// <summary>A place without a template keeps the look that it has.</summary>
    public static void Apply(Transform target, string templateKey)
    {
        if (!Templates.Has(templateKey))
            return;
        var look = Templates.Instantiate(templateKey);
        GameUtils.CopyProperty(target, look.Transform, false);
        look.DestroyNow();
    }
}
