namespace Lumora.Client.Lobby;

/// <summary>An option of a drop-down with the area or place that it stands for.</summary>
public sealed record AddressOptionData(string text, JsonNode curJson);

/// <summary>A drop-down of areas or places below a prompt. Filling it raises no change event.</summary>
public sealed class AddressDropDown : DropDown
{
    List<AddressOptionData> entries = [];
    bool filling;

    public AddressDropDown() =>
        OnChanged.AddListener(_ =>
        {
            if (!filling)
                OnChosen.Invoke();
        });

    /// <summary>The player has chosen another option.</summary>
    public UiEvent OnChosen { get; } = new();

    /// <summary>The chosen option; null while the prompt shows.</summary>
    public AddressOptionData? Current => entries.ElementAtOrDefault(Selected - 1);

    /// <param name="nameKey">The member of each entry that is shown.</param>
    public void Fill(string prompt, IEnumerable<JsonNode> items, string nameKey = "fullname")
    {
        entries = [.. items.Select(item => new AddressOptionData(item.Text(nameKey), item))];
        filling = true;
        Options = [prompt, .. entries.Select(entry => Text.Literal(entry.text))];
        filling = false;
    }

    protected override void PlaceWords(Text words)
    {
        base.PlaceWords(words);
        (words.Wrap, words.MinSize, words.Overflow) = (false, 16, Overflow.Ellipsis);
    }
}
