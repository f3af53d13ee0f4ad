// Asks for a page twenty times a second until its input ends, and prints how long each answer took.
// A process of its own, since the one that plays the stranger is busy itself.
import http from 'node:http';

const [url] = process.argv.slice(2);
const headers = { 'X-Forwarded-For': '198.51.100.7' };
const times = [];
const asking = setInterval(() => {
  const begin = performance.now();
  const answer = new Promise((resolve) => {
    const done = () => resolve(performance.now() - begin);
    http
      .get(url, { headers, agent: false }, (reply) => reply.resume().on('end', done))
      .on('error', done);
  });
  times.push(answer);
}, 50);

process.stdin.resume().on('end', async () => {
  clearInterval(asking);
  console.log(JSON.stringify(await Promise.all(times)));
});
