namespace Zemvora2;

public static class StringHelper
{
    /// <summary>{0}, {1:D2} …: arguments that are not given read as empty text, and a broken format comes back as it is.</summary>
    public static string Format(string format, params object?[] args)
    {
        try
        {
            return string.Format(format, args);
        }
        catch (FormatException)
        {
            try
            {
                return string.Format(format, [.. args, .. new object?[16]]);
            }
            catch (FormatException)
            {
                return format;
            }
        }
    }
}
