namespace Zemvora2.WorldMapBanner;

/// <summary>A banner's address. Its last part names the banner's object; the layout lies beside the class, as every view's does.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class WorldMapBannerAttribute(string address) : Attribute
{
    public string address { get; } = address;
}
