import { setTimeout as wait } from 'node:timers/promises';
import { RequestError } from './readRequest.mjs';
import { createPathMatcher, reply } from './router.mjs';

/**
 * How a test changes the response to a request. Without `status` and `body`, the server still sends the normal
 * response, after the delay or the release.
 * @typedef {object} Override
 * @property {string} path pattern as in the route tables, with the server's prefix: "content/v3/mobile/genre"
 * @property {string} [method] any method if absent
 * @property {Record<string, string>} [query] parameters that must have these values
 * @property {string} [auth] only requests with this token
 * @property {number} [status]
 * @property {unknown} [body] a string is sent as is, anything else as JSON
 * @property {Record<string, string>} [headers]
 * @property {number} [delay] milliseconds
 * @property {boolean} [hold] wait until released
 * @property {boolean} [drop] close the connection without a response
 * @property {number} [times] the number of requests it applies to; no limit if absent
 */

/** The newest override that matches a request wins. */
export function createOverrides() {
  let overrides = [];
  let lastId = 0;

  const matchesRequest = (override, request) =>
    override.remainingUses > 0 &&
    (!override.method || override.method === request.method) &&
    (!override.auth || override.auth === request.headers.auth) &&
    override.matches(request.path) &&
    Object.entries(override.query ?? {}).every(([key, value]) => request.query[key] === String(value));

  const removeOverride = (override) => {
    override.release();
    overrides = overrides.filter((other) => other !== override);
  };
  const findOverride = (id) => overrides.find((override) => override.id === Number(id));

  return {
    /** @param {Override} options */
    add(options) {
      if (typeof options?.path !== 'string') throw new RequestError(400, 'An override needs a path');
      const override = {
        ...options,
        id: ++lastId,
        remainingUses: options.times ?? Infinity,
        matches: createPathMatcher(options.path),
      };
      override.released = new Promise((resolve) => (override.release = resolve));
      overrides.unshift(override);
      return { id: override.id };
    },
    release(id) {
      findOverride(id)?.release();
    },
    remove(id) {
      const override = findOverride(id);
      if (override) removeOverride(override);
    },
    clear() {
      overrides.forEach(removeOverride);
    },

    /** @returns the override's response, "drop", or undefined for the normal response */
    async apply(request) {
      const override = overrides.find((candidate) => matchesRequest(candidate, request));
      if (!override) return undefined;
      override.remainingUses -= 1;
      if (override.delay) await wait(override.delay);
      if (override.hold) await override.released;
      if (override.drop) return 'drop';
      if (override.status === undefined && override.body === undefined) return undefined;
      return reply(override.status ?? 200, override.body ?? {}, override.headers);
    },
  };
}
