const POLL_INTERVAL = 1500;

type Message = { to: string; text: string };

/** Calls the listener with each new message from the sample back end, such as a sign-in code. */
export async function onMessage(listener: (message: Message) => void): Promise<void> {
  let known = Infinity;
  for (;;) {
    const messages = await fetch('/control/sms').then(
      async (answer): Promise<Message[] | null> => (answer.ok ? (await answer.json()).messages : null),
      (_notReached) => null,
    );
    // Other servers have no such endpoint.
    if (!messages) return;
    messages.slice(known).forEach(listener);
    known = messages.length;
    await new Promise((resolve) => setTimeout(resolve, POLL_INTERVAL));
  }
}
