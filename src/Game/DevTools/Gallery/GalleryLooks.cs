namespace Zemvora2;

/// <summary>The looks of windows, texts, cards and badges.</summary>
public sealed partial class GalleryLooks : KzmUI;
