// A classic script, since the model's runtime calls `importScripts`, which no module worker has.
const code = import('./runtime.ts');
let turn = Promise.resolve();

self.onmessage = ({ data }) => {
  turn = turn
    .then(async () => ({ ok: true, detection: await (await code).answer(data) }))
    .catch((error) => ({ ok: false, reason: String(error) }))
    .then((answer) => self.postMessage(answer));
};
