namespace Korvex.Vantor.Global.Loca.Data;

/// <summary>How many decimals a number shows.</summary>
public enum Precision
{
    OneDecimalDigit = 0,
    TwoDecimalDigit = 1,
}

/// <summary>The format strings of <see cref="Precision"/>.</summary>
public static class FloatingPointPrecisionExtension
{
    public static string FormatSpecifier(this Precision precision) => precision switch
    {
        Precision.OneDecimalDigit => "F1",
        Precision.TwoDecimalDigit => "F2",
        _ => "",
    };
}
