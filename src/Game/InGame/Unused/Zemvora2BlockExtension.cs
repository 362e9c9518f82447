namespace Zemvora2;

public static class Zemvora2BlockExtension
{
    /// <summary>A colour's number as the names of pictures and labels have it, such as "02" with the format "00".</summary>
    public static string ToNumberString(this ECharacterType colour, string format) => ((int)colour).ToString(format);
}
