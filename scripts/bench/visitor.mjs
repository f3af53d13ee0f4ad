// Asks for a page until its input ends, and prints how long each answer took: one visitor twenty times a
// second, each of many once a second.
// A process of its own, since the one that plays the stranger is busy itself.
import http from 'node:http';

const [url, visitors] = process.argv.slice(2);
const times = [];
const asking = setInterval(() => {
  const headers = { 'X-Forwarded-For': `198.51.100.${7 + (times.length % visitors)}` };
  const begin = performance.now();
  const answer = new Promise((resolve) => {
    const done = () => resolve(performance.now() - begin);
    http
      .get(url, { headers, agent: false }, (reply) => reply.resume().on('end', done))
      .on('error', done);
  });
  times.push(answer);
}, 1000 / Math.max(20, visitors));

process.stdin.resume().on('end', async () => {
  clearInterval(asking);
  console.log(JSON.stringify(await Promise.all(times)));
});
