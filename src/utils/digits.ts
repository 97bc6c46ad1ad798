/** The zeros of the keyboards that write digits of their own, such as those for Marathi, Bengali and Arabic. */
const ZEROS = [...'٠۰०০੦૦୦௦౦೦൦０'].map((zero) => zero.charCodeAt(0));

/** The text with all its digits as 0 to 9. */
export const withPlainDigits = (text: string): string =>
  text.replace(/[^ -~]/g, (letter) => {
    const digit = ZEROS.map((zero) => letter.charCodeAt(0) - zero).find((value) => value >= 0 && value < 10);
    return digit === undefined ? letter : `${digit}`;
  });

/** Only the digits: of a code that was pasted as "480 190", or a number with brackets and blanks. */
export const digitsIn = (text: string): string => withPlainDigits(text).replace(/\D/g, '');
