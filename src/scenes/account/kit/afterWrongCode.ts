/** A wrong code stays in its field, to be corrected. Whatever is added to it as it stands begins the next one. */
export const afterWrongCode = (typed: string, wrong: string): string =>
  typed.length > wrong.length ? typed.replace(wrong, '') : typed;
