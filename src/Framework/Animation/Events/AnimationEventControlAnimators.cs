/*
 * Turns the text of a clip event into a parameter change on other animators. The Set methods and
 * ToggleBool go through HandleAnimator, which splits the text and picks targets from the authored
 * list; the Forward methods go through Forward, which gathers targets from the hierarchy instead.
 * Both paths end in ExecuteAnimatorAction, where an AnimatorEventType chooses the setter. The
 * SetTarget methods hide the difference between the engine's Animator and a custom
 * AbstractAnimator. Float and integer events parse the full text a second time, because their
 * value follows a separator of its own.
 */
using System.Globalization;
using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Quendel.Core.Animation;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Gameplay.AnimationEventHandler;

/// <summary>
/// Lets clip events set parameters of other animators. Texts read "Target.Parameter" or "Target.Parameter:Value"; the Forward
/// methods omit the target and reach every animator below this object.
/// </summary>
[SingleOnObject]
public sealed class AnimationEventControlAnimators : AnimationEventBase
{
    /// <summary>
    /// Entries are typed as plain components because one may be an Animator, an AbstractAnimator or
    /// a transform that ResolveTarget maps to either.
    /// </summary>
    [Authored] private List<Component?> _animators = [];
    /// <summary>
    /// Split reads just the first element of a separator list, so the list must hold at least one.
    /// </summary>
    [Authored] private List<string> _separators = ["."];
    /// <summary>
    /// Precedes the value of integer events as well as float events.
    /// </summary>
    [Authored] private List<string> _floatSeparators = [":"];

    /// <summary>What an event does to the animator parameter.</summary>
    public enum AnimatorEventType
    {
        BoolTrue = 0,
        BoolFalse = 1,
        Trigger = 2,
        Float = 3,
        Integer = 4,
        BoolToggle = 5,
    }

    public void SetBoolTrue(string text) => HandleAnimator(text, AnimatorEventType.BoolTrue);

    public void SetBoolFalse(string text) => HandleAnimator(text, AnimatorEventType.BoolFalse);

    public void ToggleBool(string text) => HandleAnimator(text, AnimatorEventType.BoolToggle);

    public void SetTrigger(string text) => HandleAnimator(text, AnimatorEventType.Trigger);

    /// <summary>The value needs a decimal point: "Rig.Speed:2.0" works, "Rig.Speed:2" is ignored.</summary>
    public void SetFloat(string text) => HandleAnimator(text, AnimatorEventType.Float);

    public void SetInteger(string text) => HandleAnimator(text, AnimatorEventType.Integer);

    public void ForwardTrigger(string trigger) => Forward(trigger, AnimatorEventType.Trigger);

    public void ForwardBoolTrue(string boolean) => Forward(boolean, AnimatorEventType.BoolTrue);

    public void ForwardBoolFalse(string boolean) => Forward(boolean, AnimatorEventType.BoolFalse);

    public void ForwardInteger(string text) => Forward(text, AnimatorEventType.Integer);

    /// <summary>
    /// Whole numbers work here, unlike in SetFloat, because Forward does not count the parts:
    /// "Speed:2" becomes "Target.Speed:2" and sets Speed to 2.
    /// </summary>
    public void ForwardFloat(string text) => Forward(text, AnimatorEventType.Float);

    /// <summary>
    /// A path in content resolves to the object's first component, its transform; resolve that to the animator on the same
    /// object.
    /// </summary>
    private static Component ResolveTarget(Component entry) =>
        entry is Transform ? entry.GetComponent<AbstractAnimator>() ?? entry.GetComponent<Animator>() ?? entry : entry;

    /// <summary>
    /// Empty pieces are dropped, so "Rig..Open" gives the same two parts as "Rig.Open".
    /// </summary>
    private static string[] Split(string text, List<string> separators) => text.Split(separators[0], StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// An Animator that is not initialized reads as false. ToggleBool then asks for true, which
    /// SetTargetBool drops for that same animator.
    /// </summary>
    private static bool GetTargetBool(Component target, string name) => target switch
    {
        Animator { IsInitialized: true } animator => animator.GetBool(name),
        AbstractAnimator custom => custom.GetBooleanParameter(custom.GetParameterRuntimeHash(name)),
        _ => false,
    };

    /// <summary>
    /// An Animator that is not yet initialized, or a component of another kind, is skipped without
    /// a warning; the other setters follow the same rule.
    /// </summary>
    private static void SetTargetBool(Component target, string name, bool value)
    {
        if (target is Animator { IsInitialized: true } animator) animator.SetBool(name, value);
        else if (target is AbstractAnimator custom) custom.SetBooleanParameter(name, value);
    }

    private static void SetTargetTrigger(Component target, string name)
    {
        if (target is Animator { IsInitialized: true } animator) animator.SetTrigger(name);
        else if (target is AbstractAnimator custom) custom.SetTriggerParameter(name);
    }

    private static void SetTargetInteger(Component target, string name, int value)
    {
        if (target is Animator { IsInitialized: true } animator) animator.SetInteger(name, value);
        else if (target is AbstractAnimator custom) custom.SetIntegerParameter(name, value);
    }

    private static void SetTargetFloat(Component target, string name, float value)
    {
        if (target is Animator { IsInitialized: true } animator) animator.SetFloat(name, value);
        else if (target is AbstractAnimator custom) custom.SetFloatParameter(name, value);
    }

    private void HandleAnimator(string? parseString, AnimatorEventType type)
    {
        if (string.IsNullOrEmpty(parseString)) return;
        var parts = Split(parseString, _separators);
        // With "." as separator, "Rig.Speed:2.0" splits into "Rig", "Speed:2" and "0", the three
        // parts a float needs, while "Rig.Speed:2" yields two and stops here.
        if (parts.Length < (type == AnimatorEventType.Float ? 3 : 2)) return;
        // A name shared by several entries reaches them all, and no match ends silently because
        // Select does not warn. For floats and integers parts[1] still carries the value, so those
        // actions work from parseString instead.
        foreach (var entry in Select(_animators, parts[0])) ExecuteAnimatorAction(type, ResolveTarget(entry), parts[1], parseString);
    }

    private void Forward(string text, AnimatorEventType type)
    {
        // A placeholder selector: the target's own name might contain a separator and shift the parts.
        var parseString = "Target" + _separators[0] + text;
        List<Component> targets = [.. GetComponentsInChildren<Animator>(), .. GetComponentsInChildren<AnimatorAdapter>()];
        // The search can also return components on this very object; the owner check leaves them
        // out.
        foreach (var target in targets)
            if (target.Owner != Owner) ExecuteAnimatorAction(type, target, text, parseString);
    }

    private void ExecuteAnimatorAction(AnimatorEventType type, Component target, string parameterName, string parseString)
    {
        switch (type)
        {
            case AnimatorEventType.BoolTrue: SetTargetBool(target, parameterName, true); break;
            case AnimatorEventType.BoolFalse: SetTargetBool(target, parameterName, false); break;
            case AnimatorEventType.BoolToggle: SetTargetBool(target, parameterName, !GetTargetBool(target, parameterName)); break;
            case AnimatorEventType.Trigger: SetTargetTrigger(target, parameterName); break;
            case AnimatorEventType.Float: SetAnimatorFloat(target, parseString); break;
            case AnimatorEventType.Integer: SetAnimatorInt(target, parseString); break;
        }
    }

    /// <summary>
    /// For "Rig.Speed:2.0" the value separator gives the address "Rig.Speed" and the number "2.0",
    /// and splitting the address gives the name "Speed". Cutting at the value separator first keeps
    /// the decimal point out of the address. Parsing accepts texts such as "NaN", so the finite
    /// check is what keeps those from the animator.
    /// </summary>
    private void SetAnimatorFloat(Component target, string parseString)
    {
        if (Split(parseString, _floatSeparators) is not [var address, var number, ..])
            LogFloatError($"the event on '{Name}' needs the separator '{_floatSeparators[0]}' before its value.");
        else if (!float.TryParse(number, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) || !float.IsFinite(value))
            LogFloatError($"'{number}' in the event on '{Name}' is not a valid number.");
        else if (Split(address, _separators) is [_, var name, ..])
            SetTargetFloat(target, name.Trim(), value);
    }

    private void SetAnimatorInt(Component target, string parseString)
    {
        // Unlike a float, an integer text without a value, or with one that does not parse, is
        // ignored without a log entry.
        if (Split(parseString, _floatSeparators) is not [var address, var number, ..] || !TryParseInteger(number, out var value)) return;
        if (Split(address, _separators) is [_, var name, ..]) SetTargetInteger(target, name.Trim(), value);
    }

    private void LogFloatError(string problem) => QuendelLogger.Instance.Error(LogFormat(nameof(SetFloat), problem), Owner);
}
