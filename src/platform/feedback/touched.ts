/** Browsers allow neither sound nor vibration before the person has touched the page. */
export const wasTouched = (): boolean => navigator.userActivation?.hasBeenActive ?? true;

export const whenTouched = (): Promise<void> =>
  wasTouched()
    ? Promise.resolve()
    : new Promise((resolve) => {
        const look = () => {
          if (!wasTouched()) return;
          for (const event of TOUCHES) removeEventListener(event, look, true);
          resolve();
        };
        for (const event of TOUCHES) addEventListener(event, look, true);
      });

const TOUCHES = ['pointerdown', 'pointerup', 'click', 'keydown'] as const;
