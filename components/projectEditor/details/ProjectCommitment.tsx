import { Handshake } from 'lucide-react';
import { useState } from 'react';
import { useHasCommitments } from '#core/commitments/useHasCommitments.ts';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import NewCommitment from '../../commitments/composer/NewCommitment.tsx';
import { useOpenProject } from '../openProject.ts';

/** A new commitment about the project. */
export function ProjectCommitment() {
  const { projectId, saved, fields } = useOpenProject();
  const [isOpen, setIsOpen] = useState<boolean>();
  if (!useHasCommitments() || !saved) return null;
  return (
    <div className="mt-3">
      {isOpen ? (
        <NewCommitment
          place={`project ${projectId}`}
          about={{ projectId, projectName: fields.name, projectAcronym: fields.acronym }}
          placeholder="What are you committing to? @person #task !date"
          onClose={() => setIsOpen(false)}
        />
      ) : (
        <button
          ref={isOpen === false ? takeFocus : undefined} // back from the composer
          type="button"
          className="tlm-btn btn-secondary"
          onClick={() => setIsOpen(true)}
        >
          <Handshake className="tlm-i" />
          Create commitment
        </button>
      )}
    </div>
  );
}
