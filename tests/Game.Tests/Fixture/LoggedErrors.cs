using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Xunit.Sdk;

namespace Zemvora2.Tests;

/// <summary>The engine catches what is thrown and logs it. So an error in the log fails the test, unless the test expects it.</summary>
public static class LoggedErrors
{
    sealed record Entry(ITest? Test, string Text, string Place);

    static readonly ConcurrentQueue<Entry> _logged = [];
    static readonly List<string> _expected = [];

    /// <summary>What has been logged as an error since the test's class was made.</summary>
    public static IReadOnlyList<string> Texts => [.. OfThisTest.Select(static entry => entry.Text)];

    static IEnumerable<Entry> OfThisTest => _logged.Where(static entry => entry.Test == TestContext.Current.Test);

    /// <summary>Errors that contain this text are right in this test, and at least one has to come.</summary>
    public static void Expect(string part) => _expected.Add(part);

    [ModuleInitializer]
    internal static void Listen() =>
        Log.Written += static (level, text, place) =>
        {
            if (level is LogLevel.Error or LogLevel.Exception or LogLevel.Assert)
                _logged.Enqueue(new(TestContext.Current.Test, text, place));
        };

    /// <summary>What differs from the test's expectations, or none. The next test begins without errors and expectations.</summary>
    internal static string? TakeComplaint()
    {
        var logged = OfThisTest.ToList();
        var unexpected = logged.Find(static entry => !_expected.Exists(entry.Text.Contains));
        var missing = _expected.Find(part => !logged.Exists(entry => entry.Text.Contains(part)));
        _logged.Clear();
        _expected.Clear();
        if (unexpected is not null)
            return $"An error was logged (if it is meant: LoggedErrors.Expect): {unexpected.Text}\n{unexpected.Place}";
        return missing is null ? null : $"No error with '{missing}' was logged";
    }
}
