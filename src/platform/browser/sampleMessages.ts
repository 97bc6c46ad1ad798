const POLL_INTERVAL = 1500;

type Message = { to: string; text: string };

/** Calls the listener with each new text message or email from the sample server, such as a sign-in code. */
export async function watchSampleMessages(listener: (message: Message) => void): Promise<void> {
  // Skip the messages that already exist at the first request.
  let reportedCount = Infinity;
  for (;;) {
    const messages = await fetch('/control/sms').then(
      async (response): Promise<Message[] | null> => (response.ok ? (await response.json()).messages : null),
      (_notReached) => null,
    );
    // Real servers don't have this endpoint.
    if (!messages) return;
    messages.slice(reportedCount).forEach(listener);
    reportedCount = messages.length;
    await new Promise((resolve) => setTimeout(resolve, POLL_INTERVAL));
  }
}
