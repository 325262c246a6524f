using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>A scene element that is drawn in 2D over the rendered 3D image.</summary>
interface IDrawnOver
{
    void Draw(SKCanvas canvas, in Lens lens, ModelGroup group);
}
