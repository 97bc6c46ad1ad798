/** The zeros of other scripts that keyboards may type, such as Devanagari, Bengali and Arabic. */
const ZEROS = [...'٠۰०০੦૦୦௦౦೦൦０'].map((zero) => zero.charCodeAt(0));

/** Converts the digits of other scripts to 0-9. */
export const toAsciiDigits = (text: string): string =>
  text.replace(/[^ -~]/g, (character) => {
    const digit = ZEROS.map((zero) => character.charCodeAt(0) - zero).find(
      (value) => value >= 0 && value < 10,
    );
    return digit === undefined ? character : `${digit}`;
  });

/** Returns only the digits, for example of a code pasted as "480 190" or a phone number with brackets and spaces. */
export const extractDigits = (text: string): string => toAsciiDigits(text).replace(/\D/g, '');
