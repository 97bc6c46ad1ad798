import { expect, test, vi } from 'vitest';

test('all requests fail while offline, and listeners hear of both changes', async () => {
  const answer = vi.fn(async () => new Response('{}'));
  window.fetch = answer;
  const { onConnectionChange } = await import('./network');
  const { whenConnected } = await import('./whenConnected');
  const heard: string[] = [];
  const stop = onConnectionChange((connection) => heard.push(connection));

  window.device.network.set('none');
  await expect(window.fetch('https://api.example/')).rejects.toThrow(TypeError);
  const oldKind = new XMLHttpRequest();
  oldKind.open('GET', 'https://api.example/');
  const failed = new Promise((resolve) => oldKind.addEventListener('error', resolve));
  oldKind.send();
  await failed;
  expect(answer).not.toHaveBeenCalled();

  const task = vi.fn();
  whenConnected(task);
  window.device.network.set('cellular');
  expect((await window.fetch('https://api.example/')).ok).toBe(true);
  expect(heard).toEqual(['none', 'cellular']);
  stop();
  window.device.network.set('wifi');
  expect(task).toHaveBeenCalledOnce();
});
