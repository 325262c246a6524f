using System.Numerics;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>The table top. Without a <see cref="RoomModel"/> it stands on the floor of its own kind of room.</summary>
public sealed class TableModel : WorldModel
{
    string cloth = "clouds",
        words = "";
    Vector2 wordsAt;
    TileSkin skin;
    DeskKind kind;
    SKColor wordsColour = WorldFrame.DefaultWordsColour;

    public DeskKind Kind
    {
        get => kind;
        set => Set(ref kind, value);
    }

    /// <summary>The cloth's texture: the NAME of textures/cloth-NAME.svg.</summary>
    public string Cloth
    {
        get => cloth;
        set => Set(ref cloth, value);
    }

    /// <summary>Text shown on the cloth; it may have several lines.</summary>
    public string Words
    {
        get => words;
        set => Set(ref words, value);
    }

    /// <summary>The text's base colour; it is drawn in a light shade of it.</summary>
    public SKColor WordsColour
    {
        get => wordsColour;
        set => Set(ref wordsColour, value);
    }

    /// <summary>The text's centre: x to the right, y away from the player.</summary>
    public Vector2 WordsAt
    {
        get => wordsAt;
        set => Set(ref wordsAt, value);
    }

    /// <summary>The backs of all tiles.</summary>
    public TileSkin Skin
    {
        get => skin;
        set => Set(ref skin, value);
    }

    internal override void Gather(ModelGroup group, WorldFrame frame)
    {
        frame.Table = group.Place(Transform);
        frame.Cloth = cloth;
        frame.ClothWords = words;
        frame.ClothWordsAt = wordsAt;
        frame.Skin = skin;
        frame.Desk = kind;
        frame.ClothWordsColour = wordsColour;
    }
}
