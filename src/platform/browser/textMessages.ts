const ASK_EVERY = 1500;

/** Text messages that the sample back end sends from now on, such as sign-in codes. */
export async function onTextMessage(listener: (text: string) => void): Promise<void> {
  let known = Infinity;
  for (;;) {
    const messages = await fetch('/control/sms').then(
      (answer): Promise<{ messages: { text: string }[] } | null> =>
        answer.ok ? answer.json() : Promise.resolve(null),
      () => null,
    );
    // Another server has no such list.
    if (!messages) return;
    messages.messages.slice(known).forEach(({ text }) => listener(text));
    known = messages.messages.length;
    await new Promise((resolve) => setTimeout(resolve, ASK_EVERY));
  }
}
