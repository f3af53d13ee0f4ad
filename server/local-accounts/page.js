const query = new URLSearchParams(location.search);
const form = document.querySelector('form');
const problem = document.querySelector('#problem');
const button = document.querySelector('button');

form.addEventListener('submit', async (event) => {
  event.preventDefault();
  if (!window.opener) {
    problem.textContent = 'Open this page from the sign-in of the application.';
    return;
  }
  button.disabled = true;
  problem.textContent = '';
  try {
    const reply = await fetch('local-account/token', {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({
        provider: query.get('provider'),
        nonce: query.get('nonce'),
        name: document.querySelector('#name').value,
      }),
    });
    if (!reply.ok) throw new Error(`${reply.status}`);
    const { id_token } = await reply.json();
    // Only a window of this same address may receive the token, whoever opened the page.
    window.opener.postMessage(
      { type: 'local-account', state: query.get('state'), id_token },
      location.origin,
    );
    window.close();
  } catch {
    problem.textContent = 'That did not work. Try again.';
    button.disabled = false;
  }
});
