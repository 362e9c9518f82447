/*
 * Shows a page as a column of copies of the scene's templates. Load empties the panel, then
 * downloads a page of the game's own services, or offers a link to the system's browser for any
 * other. Co_Load gives the downloaded text to PageReader, and Add makes a row of each block,
 * noting buttons in _actions and inputs in _fields. A press goes from OnButtonEvent to Follow, for
 * a form by way of Send, and Follow decides between closing, a message, another load and the
 * browser.
 */
using System.Text.Json;
using System.Text.RegularExpressions;
using AngleSharp.Dom;
using AngleSharp.Html.Dom;
using KzmGameService;

namespace Zemvora2.StandIns;

/// <summary>
/// A web view for the pages of the game's own services: headings, text, pictures, links and simple forms. Any other page is left to
/// the system's browser. A page speaks to the game by leading to "game:" and its message.
/// </summary>
public sealed partial class PagePanel : KzmUI, IWebView
{
    const string MessageScheme = "game:";
    const string CloseMessage = "//close";
    const double TimeOutSeconds = 20;

    /// <summary>
    /// The keys are the copied buttons, so the entries must go when the rows do; Clear empties both
    /// together.
    /// </summary>
    readonly Dictionary<Button, Action> _actions = [];
    /// <summary>
    /// Leads from an input of the parsed page to its field on the screen, where the player's text
    /// is. Hidden inputs get no row and so have no entry here.
    /// </summary>
    readonly Dictionary<IHtmlInputElement, InputField> _fields = [];
    /// <summary>
    /// The last valid address given to Load. Relative links are resolved against it, and messages
    /// name it as their sender.
    /// </summary>
    Uri? _address;
    /// <summary>
    /// The download under way. Clear and OnDestroy stop it, so that a late answer can't fill a
    /// panel that was emptied or is gone.
    /// </summary>
    Step? _loading;
    string _script = "";

    public event Action<int, Uri>? PageFinished;
    public event Action<int, string>? PageErrorReceived;
    public event Action<Uri, string>? MessageReceived;
    public event Action? ShouldClose;

    public void Show() => Object.SetActive(true);

    public void Hide()
    {
        Clear();
        Object.SetActive(false);
    }

    public void Load(string address)
    {
        // This comes before the address is checked, so even a bad address stops the old download
        // and leaves an empty panel.
        Clear();
        if (!Web.IsAddress(address, out var page))
        {
            PageErrorReceived?.Invoke(0, "PAGE_NOT_LOADED".Locale());
            return;
        }
        _address = page;
        if (IsOwn(page))
        {
            _loading = StepRunner.Start(Co_Load(page));
            return;
        }
        // Only the player starts another program.
        Add(new PageBlock.Paragraph("PAGE_ELSEWHERE".Locale(page.Host)));
        Add(new PageBlock.Link("PAGE_OPEN_IN_BROWSER".Locale(), address));
    }

    protected override void OnDestroy() => _loading?.Stop();

    /// <summary>A server in memory answers at every port of this machine.</summary>
    static bool IsOwn(Uri page) =>
        (Web.InMemory is not null && page.IsLoopback)
        || Array.Exists([ApiSpec.ServerUrl, ApiSpec.NoticeUrl, ApiSpec.GuardianUrl], own => Web.IsSameSite(own, page));

    IEnumerator Co_Load(Uri page)
    {
        OBJ_spinner.SetActive(true);
        var request = new HttpRequestMessage(HttpMethod.Get, page);
        request.Headers.TryAddWithoutValidation("Accept-Language", ServerStatics.LocaleUrl.Language);
        var download = Web.Send(request, TimeOutSeconds);
        yield return download;
        // From here on Clear finds nothing to stop, so a listener to the events below may call
        // Load without stopping this very step.
        _loading = null;
        OBJ_spinner.SetActive(false);
        // After a failure the panel stays empty, and PageErrorReceived is raised in place of
        // PageFinished.
        if (!download.Result.IsSuccess)
        {
            Log.Warning($"The page {page.AbsolutePath} can't be shown: {download.Result.Error}");
            PageErrorReceived?.Invoke(download.Result.Status, "PAGE_NOT_LOADED".Locale());
            yield break;
        }
        var reader = new PageReader(download.Result.Text, page);
        foreach (var block in reader.Blocks)
            Add(block);
        Layout.Arrange(Object);
        SR_page.Location = 0;
        PageFinished?.Invoke(download.Result.Status, page);
        if (reader.Forward is { } target && target.StartsWith(MessageScheme, StringComparison.Ordinal))
            Follow(target);
    }

    void Clear()
    {
        _loading?.Stop();
        _actions.Clear();
        _fields.Clear();
        _script = "";
        OBJ_spinner.SetActive(false);
        // The children are copied to an array first, so that destroying a row can't disturb the
        // loop.
        foreach (var block in OBJ_page.Children.ToArray())
        {
            block.SetActive(false);
            block.Destroy();
        }
    }

    // --- blocks --------------------------------------------------------------

    void Add(PageBlock block)
    {
        switch (block)
        {
            case PageBlock.Heading heading:
                AddText(heading.IsMain ? TXT_title.Object : TXT_heading.Object, heading.Text);
                break;
            case PageBlock.Paragraph paragraph:
                AddText(paragraph.IsListItem ? OBJ_item : TXT_paragraph.Object, paragraph.Text);
                break;
            // A picture from a foreign address matches no case and is dropped, so showing a page
            // fetches no picture from elsewhere.
            case PageBlock.Picture picture when IsOwn(picture.Address):
                AddPicture(picture);
                break;
            case PageBlock.Link link:
                _actions[AddText(BTN_link.Object, link.Text).Get<Button>()!] = () => Follow(link.Target);
                break;
            case PageBlock.Submit submit:
                _actions[AddText(BTN_submit.Object, submit.Text).Get<Button>()!] = () => Send(submit.Form);
                break;
            case PageBlock.Field field:
                AddField(field);
                break;
        }
    }

    SceneObject AddText(SceneObject template, string text)
    {
        var copy = Layout.Copy(template, OBJ_page);
        // A template may hold several labels; the text goes into the last one.
        copy.AllInChildren<Label>().Last().Text = text;
        return copy;
    }

    void AddPicture(PageBlock.Picture picture)
    {
        var copy = Layout.Copy(UMG_picture.Object, OBJ_page);
        // A picture is shrunk to the width of the page but not enlarged: 800 by 300 on a page 600
        // wide gets the factor 0.75 and becomes 600 by 225. The width can't be zero here, since
        // PageReader lets only positive sizes through.
        copy.Rect!.Size = picture.Size * Math.Min(1, OBJ_page.Rect!.Width / picture.Size.X);
        copy.Get<UrlImageUI>()!.SetImage(picture.Address.AbsoluteUri);
    }

    void AddField(PageBlock.Field field)
    {
        var row = Layout.Copy(OBJ_field, OBJ_page);
        row.GetInChildren<Label>()!.Text = field.Caption;
        var input = _fields[field.Input] = row.GetInChildren<InputField>()!;
        // Without a positive limit in the page, the template's own limit stays.
        if (field.Input.MaxLength > 0)
            input.MaxLength = field.Input.MaxLength;
        input.IsNumeric = field.Input.GetAttribute("inputmode") == "numeric";
        input.IsInteractable = !field.Input.IsReadOnly;
        input.Placeholder = field.Input.Placeholder ?? "";
        input.Text = field.Input.Value;
    }

    // --- what a page does ----------------------------------------------------

    public override void OnButtonEvent(Button button) => _actions.GetValueOrDefault(button)?.Invoke();

    void Follow(string target)
    {
        if (target == MessageScheme + CloseMessage)
            ShouldClose?.Invoke();
        else if (target.StartsWith(MessageScheme, StringComparison.Ordinal))
            MessageReceived?.Invoke(_address!, target[MessageScheme.Length..]);
        else if (Uri.TryCreate(_address, target, out var page) && IsOwn(page))
            Load(page.AbsoluteUri);
        else
            Browser.Open(page?.AbsoluteUri ?? target);
    }

    void Send(IHtmlFormElement form)
    {
        // Takes in each named input of the form, hidden ones too: the text on the screen where
        // there is a field, else the value in the markup. With the action "/use" and "77" typed
        // into "code", Follow gets "/use?code=77". An action that begins with "game:" makes the
        // form a message.
        var pairs = form.QuerySelectorAll<IHtmlInputElement>("input[name]")
            .Select(input =>
                $"{input.Name!.Escape()}={(_fields.GetValueOrDefault(input)?.Text ?? input.Value).Escape()}"
            );
        Follow($"{form.GetAttribute("action")}?{string.Join('&', pairs)}");
    }

    /// <summary>
    /// The code is only collected here and takes effect in EvaluateJavaScript. Load throws it away,
    /// so it has to be added after the page is loaded.
    /// </summary>
    public void AddJavaScript(string code) => _script += code;

    /// <summary>Of a script the panel understands one thing: that it writes a text into a field.</summary>
    public void EvaluateJavaScript(string call)
    {
        // No script is run; the text is only searched for assignments. They are applied in order,
        // the collected code first, so the last one to name a field wins.
        foreach (Match statement in FieldAssignment().Matches(_script + call))
        {
            // Both literals are read as JSON strings, which resolves escapes such as \" within
            // them.
            var id = JsonSerializer.Deserialize<string>(statement.Groups["id"].Value);
            foreach (var (_, input) in _fields.Where(entry => entry.Key.Id == id))
                input.Text = JsonSerializer.Deserialize<string>(statement.Groups["text"].Value)!;
        }
    }

    /// <summary>
    /// Matches only double-quoted literals with one space on each side of the equals sign. A
    /// backslash takes the next character with it, so an escaped quote doesn't end the literal.
    /// </summary>
    [GeneratedRegex("""getElementById\((?<id>"(\\.|[^"\\])*")\)\.value = (?<text>"(\\.|[^"\\])*")""")]
    private static partial Regex FieldAssignment();
}
