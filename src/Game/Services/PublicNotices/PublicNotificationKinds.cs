using Zemvora2;

namespace KZMVYQ;

public enum EMarket
{
    UNKNOWN,
    GOOGLE,
    APPLE,
    GALAXY,
    ONESTORE,
    ALL,
}

public enum EViewType
{
    UNKNOWN,
    WEB_PAGE,
    IMAGE,
}

public enum EAction
{
    UNKNOWN,
    NONE,
    OPEN_URL,
    OPEN_APP,
    OPEN_XPROMO,
}

public enum EWebRequestHeaderType
{
    UNKNOWN,
    JSON,
    IMAGE,
}

/// <summary>Numbered otherwise than the build's deploy levels.</summary>
public enum EDeploy
{
    UNKNOWN,
    DEV,
    STAGE,
    SERVICE,
}

public enum EScreenOrientation
{
    Portrait,
    Landscape,
}

public sealed class PopupCustomParam : FreePopupPlace
{
    /// <summary>The class whose layout is to be used.</summary>
    public Type? CustomPrefab { get; set; }
    public Camera? CustomCamera { get; set; }
}
