namespace Zemvora2;

/// <summary>Shows web pages within the game, in the place that its layout gives it.</summary>
public interface IWebView
{
    /// <summary>With the page's status code and address.</summary>
    event Action<int, Uri>? PageFinished;

    /// <summary>With a code, and a message for the player.</summary>
    event Action<int, string>? PageErrorReceived;

    /// <summary>With the address of the page that sends it, and its text.</summary>
    event Action<Uri, string>? MessageReceived;

    /// <summary>The page asks to be closed.</summary>
    event Action? ShouldClose;

    void Load(string address);
    void Show();

    /// <summary>What was still loading is forgotten.</summary>
    void Hide();

    /// <summary>Both hold for the page that is shown, not for the next.</summary>
    void AddJavaScript(string code);
    void EvaluateJavaScript(string call);
}
