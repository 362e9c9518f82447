namespace Zemvora2;

public static class ObstacleNumbers
{
    /// <summary>One digit stands in the middle, two side by side.</summary>
    public static void ShowCount(this Figure figure, int count)
    {
        void Put(string slot, int? digit) => figure.Slot(slot)?.Child?.Play(digit is null ? "n_none" : $"n_{digit}");

        Put("tens_place", count < 10 ? null : count / 10);
        Put("units_place", count < 10 ? null : count % 10);
        Put("single_units_place", count < 10 ? count : null);
    }
}
