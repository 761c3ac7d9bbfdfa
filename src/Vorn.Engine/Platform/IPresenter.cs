using SkiaSharp;

namespace Vorn.Engine.Platform;

/// <summary>Brings a drawn frame to the window.</summary>
internal interface IPresenter : IDisposable
{
    string Name { get; }

    void Resize(SKSizeI size);

    void Present(Action<SKCanvas> draw);
}
