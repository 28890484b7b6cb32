namespace Korvex.Vantor.Global.Quality.Services;

/// <summary>The quality levels of tested phones, by maker and model without dots, commas and blanks.</summary>
public static class DeviceQualityMapping
{
    public static IReadOnlyDictionary<string, QualityLevel> AndroidQualityMapping { get; } = new Dictionary<string, QualityLevel>
    {
        ["OnePlusGM1913"] = QualityLevel.High,
        ["OnePlusHD1903"] = QualityLevel.Low,
        ["OnePlusONEPLUSA6013"] = QualityLevel.Mid,
        ["OnePlusONEPLUSA6010"] = QualityLevel.Mid,
        ["OnePlusONEPLUSA6003"] = QualityLevel.High,
        ["GooglePixel2XL"] = QualityLevel.High,
        ["samsungSM-G981B"] = QualityLevel.High,
        ["samsungSM-G980F"] = QualityLevel.High,
        ["samsungSM-G973F"] = QualityLevel.High,
        ["samsungSM-G970F"] = QualityLevel.High,
        ["samsungSM-G960F"] = QualityLevel.High,
        ["samsungSM-G955F"] = QualityLevel.VeryLow,
        ["samsungSM-G950F"] = QualityLevel.VeryLow,
        ["samsungSM-G930F"] = QualityLevel.VeryLow,
        ["samsungSM-G920F"] = QualityLevel.VeryLow,
        ["samsungSM-A505FN"] = QualityLevel.Low,
        ["samsungSM-M307F"] = QualityLevel.Low,
        ["samsungSM-T830"] = QualityLevel.VeryLow,
        ["samsungSM-T720"] = QualityLevel.VeryLow,
        ["SonyH8324"] = QualityLevel.Mid,
        ["SonyG8441"] = QualityLevel.Mid,
        ["SonyF8331"] = QualityLevel.Low,
        ["HUAWEIVOG-L29"] = QualityLevel.Mid,
        ["HUAWEIEML-L29"] = QualityLevel.Low,
        ["HUAWEISNE-LX1"] = QualityLevel.Low,
        ["HUAWEISHT-W09"] = QualityLevel.VeryLow,
        ["HUAWEISTF-L09"] = QualityLevel.VeryLow,
        ["HUAWEICOR-L29"] = QualityLevel.VeryLow,
        ["XiaomiMi9T"] = QualityLevel.Mid,
        ["XiaomiMiNote10"] = QualityLevel.Mid,
        ["XiaomiRedmiNote6Pro"] = QualityLevel.Low,
        ["XiaomiRedmi8"] = QualityLevel.VeryLow,
        ["LGELG-H930"] = QualityLevel.Mid,
        ["LGELG-H850"] = QualityLevel.VeryLow,
        ["motorolamotorolaonevision"] = QualityLevel.Low,
        ["GigasetGS290"] = QualityLevel.VeryLow,
    };
}
