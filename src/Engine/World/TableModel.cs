namespace Lumora.Engine.World;

/// <summary>The table with its room. Turning its object turns the table; the room stays.</summary>
public sealed class TableModel : WorldModel
{
    string cloth = "clouds", words = "";
    TileSkin skin;

    /// <summary>A picture textures/cloth-NAME.svg.</summary>
    public string Cloth { get => cloth; set => Set(ref cloth, value); }

    /// <summary>Woven into the cloth before the player.</summary>
    public string Words { get => words; set => Set(ref words, value); }

    /// <summary>The backs of all tiles.</summary>
    public TileSkin Skin { get => skin; set => Set(ref skin, value); }

    internal override void Gather(ModelGroup group, WorldFrame frame)
    {
        frame.Table = group.Place(Transform);
        (frame.Cloth, frame.ClothWords) = (cloth, words);
        frame.Skin = skin;
    }
}
