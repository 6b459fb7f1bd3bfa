/*
 * Turns keys, typed text and drafts of an input method into changes of the text, the caret and the
 * selection. On each update the field ends the old draft if strokes have arrived, passes them to
 * Handle one by one, and then gives the current draft to ShowDraft. Typed and pasted text goes
 * through Write, deletions through Erase, and both end in Replace, which redraws before it tells
 * listeners. Caret movements end in MoveCaret, which uses PlaceNear to keep the caret inside the
 * text and out of surrogate pairs.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Changes of the text by keys.</summary>
public sealed partial class UiInputField
{
    private void Write(string written)
    {
        if (IsReadOnly) return;
        var before = text;
        // A list, since a new string for every letter would be slow for long pastes.
        List<char> result = [.. Without(Selection)];
        var place = Selection.First;
        foreach (var character in written)
        {
            // The selection is already gone from the count: with a limit of 5 and two of four
            // letters selected, three new ones fit.
            if (LengthLimit > 0 && result.Count >= LengthLimit) break;
            if (character is '\r' or '\0' || (character == '\n' && Lines != InputLines.Many)) continue;
            var accepted = Filter(CollectionsMarshal.AsSpan(result), place, character);
            // The validator sees the text as built so far, and its answer isn't filtered again.
            if (accepted != 0 && Validate is { } validate)
                accepted = AskValidator(validate, string.Concat(result), place, accepted);
            if (accepted == 0) continue;
            result.Insert(place++, accepted);
        }
        // Remove half a surrogate pair, which remains if the length limit has cut the pair.
        var isHalf = place > 0 && char.IsHighSurrogate(result[place - 1]);
        if (isHalf && (place == result.Count || !char.IsLowSurrogate(result[place]))) result.RemoveAt(--place);
        // A selection stays if nothing can replace it.
        if (place > Selection.First) Replace(before, string.Concat(result), place);
    }

    private void ShowDraft(string draft, int place)
    {
        if (IsReadOnly || (Draft, draftCaret) == (draft, place)) return;
        // The draft replaces the selection, as a typed letter does.
        if (draft.Length > 0) Erase(Selection);
        // Erase calls Changed, and a listener may have ended the input; a draft set now would
        // outlast it.
        if (!IsEditing) return;
        (Draft, draftCaret) = (draft, place);
        Show();
    }

    private void Handle(Stroke stroke)
    {
        if (stroke.WithControl)
        {
            HandleCommand(stroke.Key);
            return;
        }
        var (hasSelection, extends) = (caret != anchor, stroke.WithShift);
        switch (stroke.Key)
        {
            case Key.None: Write(stroke.Text); break;
            // Without Shift, an arrow key first collapses a selection to its edge instead of
            // moving one step.
            case Key.Left: MoveCaret(hasSelection && !extends ? Selection.First : Step(-1), extends); break;
            case Key.Right: MoveCaret(hasSelection && !extends ? Selection.End : Step(1), extends); break;
            case Key.Up: MoveCaret(PlaceInLine(-1), extends); break;
            case Key.Down: MoveCaret(PlaceInLine(1), extends); break;
            case Key.Home: MoveCaret(LineEnds().First, extends); break;
            case Key.End: MoveCaret(LineEnds().End, extends); break;
            // At the start of the text Step returns the caret itself, so the range is empty and
            // Erase does nothing.
            case Key.Backspace: Erase(hasSelection ? Selection : (Step(-1), caret)); break;
            case Key.Delete: Erase(hasSelection ? Selection : (caret, Step(1))); break;
            case Key.Enter or Key.NumPadEnter when Lines == InputLines.Many: Write("\n"); break;
            case Key.Enter or Key.NumPadEnter:
                // Kept before EndEditing, whose Ended listeners may change the text.
                var entered = text;
                EndEditing();
                // Last, since the listener may begin the next input.
                Listeners.Call(Submitted, entered);
                break;
            case Key.Escape:
                // Goes through the property, so Changed is called if the text differs, and Ended
                // then gets the restored text.
                Text = textAtStart;
                EndEditing();
                break;
        }
    }

    private void HandleCommand(Key key)
    {
        switch (key)
        {
            case Key.A: Select(0, text.Length); break;
            case Key.C: Copy(); break;
            // Cuts only what was copied: a password or an empty selection makes Copy return false
            // and nothing is erased.
            case Key.X when Copy(): Erase(Selection); break;
            case Key.V: Write(Input.Clipboard); break;
        }
    }

    private bool Copy()
    {
        // Passwords are never copied to the clipboard.
        if (caret == anchor || Accepts is InputKind.Password or InputKind.Pin) return false;
        Input.Clipboard = text[Selection.First..Selection.End];
        return true;
    }

    private void Erase((int First, int End) range)
    {
        if (!IsReadOnly && range.End > range.First) Replace(text, Without(range), range.First);
    }

    private string Without((int First, int End) range) => text.Remove(range.First, range.End - range.First);

    private void Replace(string before, string after, int newCaret)
    {
        text = after;
        caret = anchor = newCaret;
        Show();
        // Comes last so that listeners find text and caret up to date. Typing the same letter over
        // a selected one moves the caret but isn't reported.
        if (before != after) Listeners.Call(Changed, text);
    }

    private void MoveCaret(int place, bool extends)
    {
        caret = PlaceNear(place);
        if (!extends) anchor = caret;
        Show();
    }

    /// <summary>The next position in a direction.</summary>
    private int Step(int way)
    {
        var place = PlaceNear(caret + way);
        // PlaceNear rounds down, so a step right into a pair ends where it began. With a pair at 3
        // and 4, the caret at 3 tries 4, gets 3 again, and then reaches 5.
        return place == caret ? PlaceNear(place + 2 * way) : place;
    }

    /// <summary>A position within the text that doesn't split a surrogate pair.</summary>
    private int PlaceNear(int place)
    {
        place = Math.Clamp(place, 0, text.Length);
        return place > 0 && place < text.Length && char.IsLowSurrogate(text[place]) ? place - 1 : place;
    }

    private static char AskValidator(Func<string, int, char, char> validate, string text, int place, char character)
    {
        try
        {
            return validate(text, place, character);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
            // A validator that throws counts as having accepted the character.
            return character;
        }
    }

    private char Filter(ReadOnlySpan<char> written, int place, char c)
    {
        // Nothing can stand before the minus sign of a number.
        if (Accepts is InputKind.WholeNumber or InputKind.Number && written[place..].StartsWith('-')) return '\0';
        var isSign = c == '-' && place == 0 && !written.Contains('-');
        var isAccepted = Accepts switch
        {
            InputKind.WholeNumber => char.IsAsciiDigit(c) || isSign,
            InputKind.Number => char.IsAsciiDigit(c) || isSign || (c == '.' && !written.Contains('.')),
            InputKind.LettersAndDigits => char.IsAsciiLetterOrDigit(c),
            InputKind.EmailAddress when c == '@' => !written.Contains('@'),
            InputKind.EmailAddress => char.IsAsciiLetterOrDigit(c) || "!#$%&'*+-/=?^_`{|}~.".Contains(c),
            InputKind.Pin => char.IsAsciiDigit(c),
            InputKind.Name => char.IsLetter(c) || (c is ' ' or '\'' && place > 0 && written[place - 1] is not (' ' or '\'')),
            _ => true,
        };
        if (!isAccepted) return '\0';
        if (Accepts != InputKind.Name) return c;
        // Capitals follow only the start or a space, not an apostrophe: "rED d'OR" becomes "Red
        // D'or".
        return place == 0 || written[place - 1] == ' ' ? char.ToUpperInvariant(c) : char.ToLowerInvariant(c);
    }
}
