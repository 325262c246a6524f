using System.Numerics;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>What a cloth shows: its picture, and words with their place and colour.</summary>
readonly record struct ClothLook(string Name, string Words, Vector2 WordsAt, SKColor WordsColour)
{
    public static ClothLook Of(WorldFrame frame) => new(frame.Cloth, frame.ClothWords, frame.ClothWordsAt, frame.ClothWordsColour);
}
