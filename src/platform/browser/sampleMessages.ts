const ASK_EVERY = 1500;

type Message = { to: string; text: string };

/** Messages that the sample back end sends from now on, such as sign-in codes. */
export async function onMessage(listener: (message: Message) => void): Promise<void> {
  let known = Infinity;
  for (;;) {
    const messages = await fetch('/control/sms').then(
      async (answer): Promise<Message[] | null> => (answer.ok ? (await answer.json()).messages : null),
      (_notReached) => null,
    );
    // Another server has no such list.
    if (!messages) return;
    messages.slice(known).forEach(listener);
    known = messages.length;
    await new Promise((resolve) => setTimeout(resolve, ASK_EVERY));
  }
}
