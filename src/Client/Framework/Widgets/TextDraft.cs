namespace Lumora.Client.Framework;

/// <summary>
/// Keeps what the player has typed into the text field on this object, also when something closes the window. It is his until he
/// deletes or sends it: who sends it empties the field, or calls <see cref="Forget"/>.
/// </summary>
public sealed class TextDraft : Component
{
    /// <summary>Fields with the same key share one text.</summary>
    public string key = "";

    static Dictionary<string, string> Texts => Stage.Current.Single<Kept>().Texts;

    protected override void OnCreate()
    {
        var field = Object.GetComponent<TextInput>()!;
        field.Value = Texts.GetValueOrDefault(key, "");
        field.OnChanged.AddListener(text => Texts[key] = text);
    }

    /// <summary>The text has been sent.</summary>
    public static void Forget(string key) => Texts.Remove(key);

    /// <summary>For as long as the player is signed in.</summary>
    sealed class Kept
    {
        public Dictionary<string, string> Texts { get; } = [];

        public Kept() => FeatureHooks.Current.UserLoggedOut += Texts.Clear;
    }
}
